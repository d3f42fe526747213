/*
 * Renders `ChatMessage` by itself and checks pictures, typing and highlights by what is on the
 * page and which callbacks run. Props play the server and the store: `resolveImageUrl` gives the
 * addresses, `streaming` and `tailDraining` the state of an answer. Several tests render the same
 * message again with other props, because what the component keeps in between is what they are
 * about.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { ChatRole } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { ChatMessage } from './ChatMessage.tsx'

// Done here and not at the end of a test, so that a failing test doesn't leave its fake timers to
// the next one. Unmounting comes first, while the clock that made the component's timers is still
// in place.
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

/**
 * The same id for all, so the test ids end in `m` and the callbacks are expected to name it.
 */
const say = (role: ChatRole, text: string) => ({ id: 'm', role, text, createdAt: 0 })

test('pictures alone need no bubble, only their own words do', async () => {
  const pictures = {
    images: [{ fileId: 'a' }, { fileId: 'gone' }],
    resolveImageUrl: async (id: string) => (id === 'a' ? 'https://files.example/a.png' : null),
    onOpenImage: vi.fn(),
  }
  // One placeholder has a full-width colon and the other a plain one. Both must count as pictures,
  // which leaves no words for a bubble.
  const { rerender } = render(
    <ChatMessage message={say('user', '[图片：a.jpg]\n[图片: b.jpg]')} {...pictures} />,
  )
  expect(screen.queryByTestId('chat.message-bubble.user.m')).toBeNull()
  fireEvent.click(await screen.findByTestId('chat.message-image.a'))
  expect(pictures.onOpenImage).toHaveBeenCalledWith('https://files.example/a.png')
  // Its address came back as null. Looking only after `a` has appeared gives the addresses time to
  // arrive.
  expect(screen.queryByTestId('chat.message-image.gone')).toBeNull()

  rerender(<ChatMessage message={say('user', '[图片：a.jpg]\n像不像？')} {...pictures} />)
  // The placeholder is gone from the bubble, and so is the line break after it.
  expect(screen.getByTestId('chat.message-bubble.user.m').textContent).toBe('像不像？')
})

test("a picture from the phone is shown until the server's own is there", async () => {
  const resolveImageUrl = async () => 'https://files.example/a.png'
  const props = { message: say('user', '看'), resolveImageUrl, onOpenImage: () => {} }
  const { rerender } = render(<ChatMessage {...props} images={[{ fileId: 'a', localPath: 'blob:a' }]} />)
  rerender(<ChatMessage {...props} images={[{ fileId: 'a' }]} />)
  // Held on to until the end: the new address must turn up in this same element, not in one drawn
  // afresh.
  const picture = screen.getByRole<HTMLImageElement>('img', { name: '图片' })
  // `localPath` is already gone from the props, but the server's address is still a promise, so
  // the old picture has to stay.
  expect(picture.src).toBe('blob:a')
  await waitFor(() => expect(picture.src).toBe('https://files.example/a.png'))
})

test('a picture that the browser can’t draw says so, here and from the server', async () => {
  const resolveImageUrl = async () => 'https://files.example/a.heic'
  const props = { message: say('user', '看'), resolveImageUrl, onOpenImage: () => {} }
  const { rerender } = render(<ChatMessage {...props} images={[{ fileId: 'a', localPath: 'blob:a' }]} />)
  fireEvent.error(screen.getByRole('img', { name: '图片' }))
  expect(screen.getByText('无法预览')).toBeDefined()
  // The server's picture gets a chance of its own: the notice about the first failure has to give
  // way to an image before that one fails too.
  rerender(<ChatMessage {...props} images={[{ fileId: 'a' }]} />)
  fireEvent.error(await screen.findByRole('img', { name: '图片' }))
  expect(screen.getByText('无法预览')).toBeDefined()
})

test('a picture that is missing is asked for again when the network is back', async () => {
  // Handed out in order: the first call gets null, the second an address that fails to load, the
  // third one that works.
  const addresses = [null, 'https://files.example/lost.png', 'https://files.example/a.png']
  const resolveImageUrl = vi.fn(async () => addresses.shift())
  const props = { message: say('user', '看'), images: [{ fileId: 'a' }], resolveImageUrl, onOpenImage() {} }
  render(<ChatMessage {...props} />)
  await waitFor(() => expect(resolveImageUrl).toHaveBeenCalled())

  fireEvent(window, new Event('online'))
  fireEvent.error(await screen.findByRole('img', { name: '图片' }))
  expect(screen.queryByRole('img', { name: '图片' })).toBeNull()
  // This time an address was there but its picture failed, which must count as missing just like
  // the null before.
  fireEvent(window, new Event('online'))
  expect((await screen.findByRole<HTMLImageElement>('img', { name: '图片' })).src).toContain('a.png')
  // The picture is there now, so being online again must ask for nothing: it stays at three calls.
  fireEvent(window, new Event('online'))
  expect(resolveImageUrl).toHaveBeenCalledTimes(3)
})

test('an answer without a word yet is a bubble of dots', () => {
  // Passed to see that it stays out of a bubble without words: `textContent` is empty in spite of
  // it.
  const footerLink = { text: '介绍', onClick: () => {} }
  const { rerender } = render(<ChatMessage message={say('avatar', '')} streaming footerLink={footerLink} />)
  const bubble = screen.getByTestId('chat.message-bubble.avatar.m')
  expect(bubble.textContent).toBe('')
  expect(bubble.className).not.toContain('opacity-60')
  expect(screen.getByTestId('chat.typing-indicator')).toBeTruthy()

  rerender(<ChatMessage message={say('avatar', '')} streaming suppressTyping footerLink={footerLink} />)
  expect(screen.queryByTestId('chat.typing-indicator')).toBeNull()
  // Without the dots the empty bubble is dimmed instead.
  expect(bubble.className).toContain('opacity-60')
})

test('tells when all is typed, and whether it still types the end of a finished answer', () => {
  vi.useFakeTimers()
  const onRevealMessage = vi.fn()
  const onTailDrainingChange = vi.fn()
  const listeners = { onRevealMessage, onTailDrainingChange }
  const { rerender, unmount } = render(
    <ChatMessage message={say('avatar', '慢慢说')} streaming {...listeners} />,
  )
  // Four characters are expected to be out after two steps of 30 ms. Each step has an `act` of its
  // own, so that React is done with one before the clock moves on.
  for (let tick = 0; tick < 2; tick++) act(() => vi.advanceTimersByTime(30))
  expect(onRevealMessage.mock.calls).toEqual([['m']])
  expect(onTailDrainingChange).toHaveBeenLastCalledWith('m', false)

  // The stream has ended with one more character, which is still to be typed: that is the tail, so
  // `true` comes first and `false` after the next steps.
  rerender(<ChatMessage message={say('avatar', '慢慢说。')} {...listeners} />)
  expect(onTailDrainingChange).toHaveBeenLastCalledWith('m', true)
  for (let tick = 0; tick < 2; tick++) act(() => vi.advanceTimersByTime(30))
  expect(onTailDrainingChange).toHaveBeenLastCalledWith('m', false)

  // The store waits for this word about every answer that has ended: also when it was only told again.
  onTailDrainingChange.mockClear()
  rerender(<ChatMessage message={say('avatar', '慢慢说。')} tailDraining {...listeners} />)
  // The text is the same as before and nothing is left to type, so `tailDraining` alone must bring
  // the `false`.
  expect(onTailDrainingChange.mock.calls).toEqual([['m', false]])
  unmount()
  // The second call comes from unmounting: a row that goes away reports too.
  expect(onTailDrainingChange).toHaveBeenCalledTimes(2)
})

test('an answer is shown to its end once a newer one stands below', () => {
  vi.useFakeTimers()
  const onTailDrainingChange = vi.fn()
  const message = say('avatar', '慢慢说。')
  const { rerender } = render(<ChatMessage message={message} streaming overtaken />)
  const bubble = screen.getByTestId('chat.message-bubble.avatar.m')
  // While the answer still streams, `overtaken` alone doesn't hurry it.
  expect(bubble.textContent).toBe('')
  rerender(<ChatMessage message={message} overtaken onTailDrainingChange={onTailDrainingChange} />)
  // No timer was moved on since: the end of the stream is enough to show the whole text at once,
  // and the tail is reported as done.
  expect(bubble.textContent).toBe('慢慢说。')
  expect(onTailDrainingChange.mock.calls).toEqual([['m', false]])
})

test('highlights a phrase in running text only', () => {
  // The phrase stands in the sentence and again in a table cell; only the first may be marked,
  // hence the length of 1.
  const text = '左上角有解名卡。\n\n| 解名卡 | 一张 |\n|---|---|'
  render(<ChatMessage message={say('avatar', text)} highlightText="解名卡" highlightTestId="card" />)
  expect(screen.getAllByTestId('card')).toHaveLength(1)
})
