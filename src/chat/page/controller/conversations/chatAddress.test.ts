/*
 * Checks how ids are read from and written to an address, and that null means "leave the address
 * as it is".
 */
import { expect, test } from 'vitest'
import { routeBinding, urlWithConversationIds, urlWithoutLaunchParams } from './chatAddress.ts'

const ids = { workspaceId: 'w', conversationId: 'c', agentInstanceId: 'a' }

test('an address names a conversation with three ids or not at all', () => {
  // The older name spaceId must come out as workspaceId.
  expect(routeBinding({ spaceId: 'w', conversationId: 'c', agentInstanceId: 'a' })).toEqual(ids)
  expect(routeBinding({ workspaceId: 'w', conversationId: 'c' })).toBeNull()
})

// Other parameters and the hash stay, the host goes. Null stands both for nothing to remove and
// for an unreadable address.
test.each([
  { url: '/chat?intent=x&a=1&autoStart=1#f', result: '/chat?a=1#f' },
  { url: 'https://app.example/pages/chat/index?zeshiEvent=y', result: '/pages/chat/index' },
  { url: '/chat?a=1', result: null },
  { url: 'http://[', result: null },
])('a used launch leaves $url as $result', ({ url, result }) => {
  expect(urlWithoutLaunchParams(url)).toBe(result)
})

// A repeated id is reduced to one, in its first position. The order of the ids alone is no reason
// to rewrite.
test.each([
  { url: '/chat', result: '/chat?conversationId=c&workspaceId=w&agentInstanceId=a' },
  {
    url: '/chat?conversationId=old&x=1&conversationId=older&workspaceId=w&agentInstanceId=a',
    result: '/chat?conversationId=c&x=1&workspaceId=w&agentInstanceId=a',
  },
  { url: '/chat?agentInstanceId=a&conversationId=c&workspaceId=w', result: null },
])('the address $url names the conversation', ({ url, result }) => {
  expect(urlWithConversationIds(url, ids)).toBe(result)
})

test('an unknown id leaves the address alone', () => {
  expect(urlWithConversationIds('/chat', { ...ids, agentInstanceId: '' })).toBeNull()
})
