/*
 * Checks how the master's actor id is found, with a fake API in place of the server. Each call of
 * the helper builds a fresh contact, so no remembered answer passes from one test to the next.
 */
import { expect, test, vi } from 'vitest'
import { createMasterContact } from './masterContact.ts'

const conversation = { id: 'main' }

function contact(actorId?: string) {
  // Without an actor id the field is absent, which sends the lookup on to the conversation's
  // members.
  const resolveMyLaoshiAvatar = vi.fn(async () => ({
    spaceId: 'space',
    id: 'master',
    ...(actorId && { actorId }),
  }))
  // By default only the user is a member, so that second lookup fails too.
  const getOrCreateAgentConversation = vi.fn(async () => ({
    conversation,
    members: [{ actorType: 'user', actorId: 'me' }],
  }))
  const getChatAvatarTitle = async () => ({ avatarTitle: '岑老师' })
  return {
    getOrCreateAgentConversation,
    ...createMasterContact({ resolveMyLaoshiAvatar, getOrCreateAgentConversation, getChatAvatarTitle }),
  }
}

test('the master is known by himself, else as a member of the conversation', async () => {
  expect(await contact('agent').agentActorId()).toBe('agent')
  const { agentActorId, getOrCreateAgentConversation } = contact()
  // Replaces the next answer only; it has to be set before the first ask.
  getOrCreateAgentConversation.mockResolvedValueOnce({
    conversation,
    members: [{ actorType: 'agent', actorId: 'agent' }],
  })
  expect(await agentActorId()).toBe('agent')
})

test('a master whom nobody knows is a failure, and asked for again', async () => {
  const { agentActorId, getOrCreateAgentConversation } = contact()
  await expect(agentActorId()).rejects.toThrow()
  await expect(agentActorId()).rejects.toThrow()
  // Both requests succeed, so their answers would stay remembered; two calls show that the failed
  // lookup forgot them.
  expect(getOrCreateAgentConversation).toHaveBeenCalledTimes(2)
})
