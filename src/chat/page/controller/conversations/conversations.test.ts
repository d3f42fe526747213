/*
 * Drives the chat page against a test server and a clock moved by hand, and checks what becomes of
 * the shown texts, the words in the composer and the toasts when conversations are switched,
 * renamed, deleted or lost. Words belong to the conversation they were typed in, and move to the
 * main one only when theirs is gone. Steps that return no promise are followed by app.settle
 * before their results are checked. A failure set with fail lasts until it is set to null, while
 * failOnce wears off.
 */
import { expect, test } from 'vitest'
import { rememberReportSource } from '@/chat/engine/followups/reportSources.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { startChatPage } from '../testing/startChatPage.ts'
import { type ConversationRowModel, conversationPanelModel } from './conversationRows.ts'

/**
 * The cast leaves title, flags and all other fields undefined at runtime, so this row suits only
 * calls that get by with the two ids.
 */
const row = (conversationId: string) =>
  ({ conversationId, agentInstanceId: 'master' }) as ConversationRowModel

const gone = (status: number) => new HttpError('http', `HTTP ${status}`, { status })

/**
 * 'other' lands at index 1, behind the main conversation, and tests below rely on that index. Its
 * blank title makes the panel show the untitled name. Opened without a query, the chat shows
 * 'main'.
 */
async function withTwoConversations() {
  const app = await startChatPage()
  app.server.conversations.push({ id: 'other', title: ' ' })
  app.server.remember('main', '主话')
  app.server.remember('other', '别的话')
  return { app, chat: await app.open() }
}

test('the user goes to another conversation and back', async () => {
  const { app, chat } = await withTwoConversations()
  chat.openPanel()
  chat.pickConversation(row('main'))
  // The second pick replaces the first before that has taken effect. Its row is marked as current
  // at once, while the page goes on showing 'main' until the clock has moved by 300.
  chat.pickConversation(row('other'))
  expect(conversationPanelModel(chat.page(), false).subs).toMatchObject([
    { title: '新对话', isCurrent: true },
  ])
  expect(app.texts()).toEqual(['主话'])
  app.clock.advance(300)
  await app.settle()
  expect([app.texts(), chat.page().isPanelOpen]).toEqual([['别的话'], false])
  expect(app.addresses.at(-1)).toContain('conversationId=other')

  chat.openPanel()
  chat.pickConversation(row('main'))
  // Closing the panel drops the pick that is still waiting, so the page stays on 'other' even
  // after the 300 have passed. switchTo below needs no such wait.
  chat.closePanel()
  app.clock.advance(300)
  expect(chat.page().place).toMatchObject({ conversationId: 'other' })
  await chat.switchTo('main')
  expect(app.texts()).toEqual(['主话'])
})

test('half-written words wait in their conversation', async () => {
  const { app, chat } = await withTwoConversations()
  const written = () => app.state().composing
  chat.typeText('说到一半')
  await chat.switchTo('other')
  expect(written()).toBe('')
  chat.typeText('另外')
  // A conversation that does not exist yet has a composer of its own, so the words typed in
  // 'other' stay behind there.
  chat.startDraftConversation()
  expect(written()).toBe('')
  await chat.switchTo('main')
  expect(written()).toBe('说到一半')
})

test('they also wait there when the chat is left and opened anew', async () => {
  const { app, chat } = await withTwoConversations()
  const quote = { kind: 'report', authorRole: 'assistant' } as const
  // Opens a page and closes it again before reading the composer, which works because the chat
  // state outlives the page. No page is left open for the next call.
  const words = async (query?: object) => {
    const again = await app.open(query)
    again.close()
    return app.state().composing
  }
  await chat.switchTo('other')
  chat.typeText('说到一半')
  chat.close()
  expect(await words()).toBe('')
  expect(await words({ ...app.place, conversationId: 'other' })).toBe('说到一半')

  // What has failed is bound to its conversation, too.
  const main = await app.open()
  app.server.fail('sendConversationMessage', new HttpError('network', 'offline'))
  app.state().setPendingQuote(quote)
  await main.write('没发出')
  main.close()
  expect(await words({ ...app.place, conversationId: 'other' })).toBe('说到一半')
  expect(await words()).toBe('没发出')
  // The failed message has come back as composer text together with its quote. It must not wait as
  // a retry as well, or the user would be offered it twice.
  expect(app.state()).toMatchObject({ pendingQuote: quote, pendingSendRetry: null })
})

test('the words for a new conversation wait for the next one', async () => {
  const { app, chat } = await withTwoConversations()
  chat.startDraftConversation()
  chat.typeText('新的事')
  chat.close()
  // A page opened anew is on the main conversation, so the words for the new one stay hidden until
  // the next draft is started.
  const again = await app.open()
  expect(app.state().composing).toBe('')
  again.typeText('老的事')
  again.startDraftConversation()
  expect(app.state().composing).toBe('新的事')
})

// `waits` lists what the composer holds in the next draft and then, if the conversation was
// created, in that one. Where it began, the result is ['', '半句'], since the half sentence went
// along with it; where it could not, the sentence is still with the draft and there is only one
// entry.
test.each([
  { name: 'that is being created', begins: true, ends: 'switchTo', waits: ['', '半句'] },
  { name: 'that is being created as the page closes', begins: true, ends: 'close', waits: ['', '半句'] },
  { name: 'that can’t begin, until the next one does', begins: false, ends: 'switchTo', waits: ['半句'] },
] as const)('half a sentence stays in the new conversation $name', async ({ begins, ends, waits }) => {
  const { app, chat } = await withTwoConversations()
  chat.startDraftConversation()
  // Holding the answer back lets the typing and the leaving happen while the conversation is still
  // being created.
  const answer = app.server.hold('sendDraftMessage')
  if (!begins) app.server.failOnce('sendDraftMessage', new HttpError('network', 'offline'), 2)
  const sent = chat.write('问')
  chat.typeText('半句')
  if (ends === 'close') chat.close()
  else await chat.switchTo('main')
  const written = () => app.state().composing
  // A draft started during the creation is a separate one, so the half sentence must not turn up
  // in it.
  if (begins && ends === 'switchTo') {
    chat.startDraftConversation()
    expect(written()).toBe('')
  }
  answer()
  await sent
  const again = ends === 'close' ? await app.open() : chat
  again.startDraftConversation()
  const found = [written()]
  // Index 2 comes after 'main' and 'other'. It is empty when the creation failed, and then `found`
  // keeps its single entry.
  const created = app.server.conversations[2]?.id
  if (created) {
    await again.switchTo(created)
    found.push(written())
  }
  expect(found).toEqual(waits)
})

test('what is typed while the chat looks for its conversation stays, also for who comes back later', async () => {
  const app = await startChatPage()
  app.server.fail('getOrCreateAgentConversation', new HttpError('network', 'offline'))
  const chat = await app.open()
  chat.typeText('在吗')
  chat.close()
  app.server.fail('getOrCreateAgentConversation', null)
  // With the search held open, the words from the earlier visit must be there before any
  // conversation is known, and what is typed meanwhile must survive the arrival.
  const found = app.server.hold('getOrCreateAgentConversation')
  const again = await app.open()
  expect(app.state().composing).toBe('在吗')
  again.typeText('在吗？')
  found()
  await app.settle()
  expect([again.page().place.kind, app.state().composing]).toEqual(['conversation', '在吗？'])
})

test('an open panel stays up to date, a closed one asks nothing', async () => {
  const { app, chat } = await withTwoConversations()
  const requests = () => app.server.calls.filter(call => call === 'listAgentConversations').length
  const before = requests()
  chat.openPanel()
  app.clock.advance(20_000)
  chat.closePanel()
  app.clock.advance(20_000)
  // The opening and the 20 seconds with an open panel make three requests together. A timer that
  // went on after closePanel would raise the count during the second 20 seconds.
  expect(requests() - before).toBe(3)
})

// The emoji is one visible sign made of five code points, placed after nineteen characters. The
// name is cut before it and not inside it, so no broken part of it is sent.
test.each([
  { title: ' 问事业 ', sent: '问事业' },
  { title: '一二三四五六七八九十一二三四五六七八九👨‍👩‍👧', sent: '一二三四五六七八九十一二三四五六七八九' },
  { title: '  ', sent: undefined },
])('a conversation is renamed to "$sent"', async ({ title, sent }) => {
  const { app, chat } = await withTwoConversations()
  // A title of blanks is refused: the answer is false and the server keeps the old title, here '
  // '.
  expect(await chat.renameConversationRow(row('other'), title)).toBe(sent !== undefined)
  expect(app.server.conversations[1]?.title).toBe(sent ?? ' ')
})

test.each([true, false])(
  'deleting the shown conversation leads back (the list knows where: %s)',
  async isListed => {
    const { app, chat } = await withTwoConversations()
    await chat.switchTo('other')
    if (!isListed) {
      // Takes 'main' off the server's list, and opening the panel brings the page's list in line.
      // The way back then has to be found without the list.
      app.server.conversations.shift()
      chat.openPanel()
      await app.settle()
    }
    expect(await chat.deleteConversationRow(row('other'))).toBe(true)
    await app.settle()
    expect([app.texts(), chat.page().place]).toMatchObject([['主话'], { conversationId: 'main' }])
    expect(chat.page().conversations.some(({ id }) => id === 'other')).toBe(false)
  },
)

test('what fails is told and changes nothing', async () => {
  const { app, chat } = await withTwoConversations()
  app.server.fail('renameConversation', new Error('x'))
  app.server.fail('deleteConversation', new Error('x'))
  expect(await chat.renameConversationRow(row('other'), '新名')).toBe(false)
  // This is the row of the conversation on the page. Its text still being there at the end shows
  // that a failed deletion does not make the page leave.
  expect(await chat.deleteConversationRow(row('main'))).toBe(false)
  expect(app.toasts).toEqual(['重命名失败，请稍后再试。', '删除失败，请稍后再试。'])
  expect(app.texts()).toEqual(['主话'])
})

test('nobody is told of a failure where only the answer got lost', async () => {
  const { app, chat } = await withTwoConversations()
  // Both changes take effect and only the replies go missing, so each must count as a success, and
  // the new name must reach the page's list.
  app.server.loseAnswer('renameConversation')
  app.server.loseAnswer('deleteConversation')
  expect(await chat.renameConversationRow(row('other'), '新名')).toBe(true)
  expect(chat.page().conversations).toContainEqual(expect.objectContaining({ id: 'other', title: '新名' }))
  expect(await chat.deleteConversationRow(row('other'))).toBe(true)
  // The browser has asked again by itself.
  app.server.fail('deleteConversation', gone(404))
  // A 404 means the conversation is already gone, which is what the user wanted, so it counts as
  // deleted.
  expect(await chat.deleteConversationRow(row('other'))).toBe(true)
  expect(app.toasts).toEqual([])
})

test.each([
  { open: 29, isAllowed: true },
  { open: 30, isAllowed: false },
])('with $open conversations a new one is possible: $isAllowed', async ({ open, isAllowed }) => {
  const app = await startChatPage()
  // `open` includes the main conversation: for 29 the loop adds c1 to c28. The archived one comes
  // on top and must not count, or 29 would already be refused as 30.
  for (let id = 1; id < open; id++) app.server.conversations.push({ id: `c${id}` })
  app.server.conversations.push({ id: 'archived', archived: true })
  const chat = await app.open()
  chat.startDraftConversation()
  expect(chat.page().place.kind).toBe(isAllowed ? 'draft' : 'conversation')
  expect(app.toasts).toEqual(isAllowed ? [] : ['已达会话数量上限'])
})

test('a page opened by an address with all ids shows that conversation, else the main one', async () => {
  const { app } = await withTwoConversations()
  const open = async (query: object) => {
    const chat = await app.open(query)
    const { place } = chat.page()
    chat.close()
    return place
  }
  expect(await open({ ...app.place, conversationId: 'other' })).toMatchObject({ conversationId: 'other' })
  // The conversation's id alone is not enough; without the other ids of the place the page falls
  // back to the main conversation.
  expect(await open({ conversationId: 'other' })).toMatchObject({ conversationId: 'main' })
})

test.each([404, 403])(
  'a conversation that answers %s gives way to the main one, which is looked for once',
  async status => {
    const { app } = await withTwoConversations()
    app.server.failOnce('getConversationMessages', gone(status))
    const chat = await app.open({ ...app.place, conversationId: 'deleted elsewhere' })
    await app.settle()
    expect([app.texts(), chat.page().place]).toMatchObject([['主话'], { conversationId: 'main' }])
    expect(app.toasts).toEqual(['这个对话已经不在了'])

    // Now the main conversation answers with the same error as 'other'. The page has to stop there
    // with a failed history instead of replacing one missing conversation after another.
    app.server.fail('getConversationMessages', gone(status))
    await chat.switchTo('other')
    await app.settle()
    expect(chat.page()).toMatchObject({ history: 'failed', place: { conversationId: 'main' } })
  },
)

test('a deleted conversation leaves none of its words on the phone', async () => {
  const { app, chat } = await withTwoConversations()
  await chat.switchTo('other')
  app.server.fail('sendConversationMessage', new HttpError('network', 'offline'))
  await chat.write('一')
  await chat.sendText('二')
  const stored = () => app.phone.kvStore.get('tavik.chat.unsent')
  // Proves that the unsent words were stored at all; without this the last check could pass on a
  // store that never held them.
  expect(await stored()).toContain('二')
  expect(await chat.deleteConversationRow(row('other'))).toBe(true)
  expect(await stored()).not.toMatch(/一|二/)
})

test('a new name from another phone is there on return', async () => {
  const { app, chat } = await withTwoConversations()
  app.server.conversations[1] = { id: 'other', title: '家里的事' }
  // Returning to the page is enough to renew the list; the panel stays closed here.
  chat.pageShown()
  await app.settle()
  expect(chat.page().conversations).toContainEqual(expect.objectContaining({ title: '家里的事' }))
})

test('a conversation that was deleted elsewhere gives way once the user is back, but not what was to be said', async () => {
  const { app, chat } = await withTwoConversations()
  chat.startDraftConversation()
  await chat.write('问')
  app.server.streams[0]?.onDone()
  app.server.fail('sendConversationMessage', new HttpError('network', 'offline'))
  await chat.write('一')
  await chat.sendText('二')
  // The first failed text goes back into the composer and the second waits as a retry, so neither
  // pushes the other out.
  expect([app.state().composing, app.state().pendingSendRetry?.text]).toEqual(['一', '二'])
  app.server.failOnce('getConversationMessages', gone(404))
  chat.pageShown()
  await app.settle()
  expect([app.texts(), chat.page().place]).toMatchObject([['主话'], { conversationId: 'main' }])
  expect(app.offered()).toEqual(['一', '二'])
  expect(app.toasts).toContain('这个对话已经不在了')
  app.server.fail('sendConversationMessage', null)
  // Submitting the composer before the retry is what gives the order '一', '二' in the main
  // conversation. Afterwards nothing is offered any more.
  expect(await chat.submitComposer()).toBe(true)
  expect(await chat.retryPendingSend()).toBe(true)
  expect([app.texts(), app.offered()]).toEqual([
    ['主话', '一', '二'],
    ['', undefined],
  ])
})

test('half a sentence goes along from a conversation that is gone; that of the main one waits', async () => {
  const { app, chat } = await withTwoConversations()
  chat.typeText('主话说到一半')
  await chat.switchTo('other')
  chat.typeText('说到一半')
  app.server.failOnce('getConversationMessages', gone(404))
  chat.pageShown()
  await app.settle()
  // The words from the lost conversation take the field, although the main one has half a sentence
  // of its own waiting.
  expect([app.texts(), app.state().composing]).toEqual([['主话'], '说到一半'])
  await chat.submitComposer()
  // The field is free after the submit, and showing the page again brings back the main
  // conversation's own words.
  chat.pageShown()
  expect(app.state().composing).toBe('主话说到一半')
})

test('words that were just sent to a conversation that is gone come back into the field', async () => {
  const { app, chat } = await withTwoConversations()
  await chat.switchTo('other')
  app.server.fail('sendConversationMessage', gone(404))
  // The send is held so that the page notices the loss first. The 404 for the message arrives when
  // 'main' is already shown, and the words must still find their way into the field.
  const answer = app.server.hold('sendConversationMessage')
  const sending = chat.write('在吗')
  app.server.failOnce('getConversationMessages', gone(404))
  chat.pageShown()
  await app.settle()
  answer()
  await sending
  await app.settle()
  expect([app.texts(), app.state().composing]).toEqual([['主话'], '在吗'])
})

test('the first words sent to a conversation that was deleted elsewhere go along to the main one', async () => {
  const { app, chat } = await withTwoConversations()
  await chat.switchTo('other')
  app.server.failOnce('sendConversationMessage', gone(404))
  app.server.failOnce('getConversationMessages', gone(404))
  // Here nothing but the send itself reveals that the conversation is gone. It answers false, and
  // the words follow to the main one.
  expect(await chat.write('在吗')).toBe(false)
  await app.settle()
  expect([app.texts(), app.state().composing]).toEqual([['主话'], '在吗'])
})

test('questions about a report are asked in the main conversation once its own is gone', async () => {
  const { app, chat } = await withTwoConversations()
  // Ties the report to a conversation that is neither 'main' nor 'other', so the prepared question
  // has to find another home, and its quote with it.
  rememberReportSource('report', { spaceId: 'workspace', conversationId: 'gone', agentInstanceId: 'master' })
  const quote = { kind: 'report', authorRole: 'assistant' } as const
  app.state().requestComposerPrefill('怎么看？', 'report')
  app.state().setPendingQuote(quote)
  app.server.failOnce('getConversationMessages', gone(404))
  chat.pageShown()
  await app.settle()
  expect(await chat.submitComposer()).toBe(true)
  expect([app.texts(), chat.page().place]).toMatchObject([['主话', '怎么看？'], { conversationId: 'main' }])
  expect(Object.values(app.state().messageQuotes)).toEqual([quote])
})

test('the next person sees nothing of the conversations before', async () => {
  const { app, chat } = await withTwoConversations()
  expect(chat.page().conversations).toHaveLength(2)
  // The next person's list is held back, so the empty list can only come from the change of
  // session and not from a new answer.
  app.server.hold('listAgentConversations')
  app.login.getState().setSession('other', 'token', 'refresh')
  expect(chat.page().conversations).toEqual([])
})

test('after an outage one tap finds the conversation and sends; what fails again is told, and the words stay', async () => {
  const app = await startChatPage()
  const failure = new HttpError('http', 'HTTP 500', { status: 500, body: { message: '老师在歇息' } })
  app.server.fail('getOrCreateAgentConversation', failure)
  const chat = await app.open()
  expect(chat.page().place).toEqual({ kind: 'failed', message: '老师在歇息' })
  // Without a conversation nothing can be sent: the reason given by the server is told and the
  // words stay in the composer.
  expect(await chat.write('问')).toBe(false)
  expect([app.toasts, app.state().composing]).toEqual([['老师在歇息'], '问'])
  app.server.fail('getOrCreateAgentConversation', null)
  // One submit both looks for the conversation again and sends the waiting words.
  expect(await chat.submitComposer()).toBe(true)
  expect([app.toasts, app.texts(), app.state().composing]).toEqual([['老师在歇息'], ['问'], ''])
})

test('two chat pages share the chat: the one in front has it', async () => {
  const { app, chat: lower } = await withTwoConversations()
  await lower.write('问')
  lower.typeText('下面')
  app.server.streams[0]?.receive({ event: 'message.start', data: '{"runId":"run-1"}' })
  const upper = await app.open({ ...app.place, conversationId: 'other' })
  // Both pages use the same chat state, so opening the upper one takes it over and aborts the
  // stream of the lower one.
  expect([app.texts(), app.server.streams[0]?.isAborted]).toEqual([['别的话'], true])
  upper.typeText('上面')
  upper.close()
  // The lower page takes the chat back only when it is shown again. It then finds its own texts
  // and words, while '上面' stays with 'other'.
  lower.pageShown()
  await app.settle()
  expect([app.texts(), app.state().composing]).toEqual([['主话', '问'], '下面'])
})

test('after a logout the page shows nothing and asks for nothing', async () => {
  const { app, chat } = await withTwoConversations()
  await chat.write('问')
  app.server.streams[0]?.receive({ event: 'message.start', data: '{"runId":"run-1"}' })
  app.logout()
  // Counted after the logout, so that a request made by the logout itself does not matter; the
  // following minute must add none.
  const asked = app.server.calls.length
  app.clock.advance(60_000)
  await app.settle()
  expect([chat.page().place, chat.page().messages]).toEqual([{ kind: 'none' }, []])
  expect([app.server.streams[0]?.isAborted, app.server.calls.length]).toEqual([true, asked])
})
