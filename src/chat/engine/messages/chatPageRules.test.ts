/*
 * Checks small rules of the chat page that need no page to run: element ids, names for sent
 * pictures, kinds of failure and the paging of tools.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { chatImageFileName } from '../images/pickedImage.ts'
import { chunkPages, clampPageIndex } from '../launch/toolPages.ts'
import { isAbortError, isCancelError, ritualSubmitFailureText } from './chatErrors.ts'
import { messageDomId } from './messageDomId.ts'

test('every message has an element id of its own', () => {
  expect(messageDomId('run:1/a')).toMatch(/^tv-chat-message-run_1_a-[0-9a-z]+$/)
  expect(messageDomId('run:1')).not.toBe(messageDomId('run/1'))
  expect(messageDomId('')).toBe('tv-chat-message-m-45h')
})

// A name with an extension at the end of the path is kept, also behind backslashes. Otherwise the
// name is made from the index plus one, so index 0 gives 1, and the extension follows the type:
// png in the first case, while the heic file ends up as jpg.
test.each([
  { image: { path: '/tmp/cache/blob', type: 'image/png' }, name: 'chat-image-1.png' },
  { image: { path: 'C:\\Photos\\手相.JPG' }, name: '手相.JPG' },
  {
    image: { path: 'blob:x', originalFileObj: new File([], 'palm', { type: 'image/heic' }) },
    name: 'chat-image-1.jpg',
  },
])('a picture is sent as $name', ({ image, name }) => {
  expect(chatImageFileName(image, 0)).toBe(name)
})

test('failures that are none, and one that has its own words', () => {
  expect(isCancelError({ errMsg: 'chooseImage:fail Cancel' })).toBe(true)
  expect(isCancelError(new Error('断线'))).toBe(false)
  expect(isAbortError(new HttpError('abort', 'aborted'))).toBe(true)
  expect(isAbortError(new DOMException('', 'AbortError'))).toBe(true)
  expect(ritualSubmitFailureText(new HttpError('http', 'HTTP 404', { status: 404 }))).toContain('重新起一卦')
})

test('the tools are spread over pages', () => {
  expect(chunkPages([1, 2, 3], 2)).toEqual([[1, 2], [3]])
  // A fraction is cut (2.7 gives 2), an index past the end gives the last page (9 of 3 gives 2),
  // and no pages or a negative index give 0.
  expect([clampPageIndex(2.7, 5), clampPageIndex(9, 3), clampPageIndex(0, 0), clampPageIndex(-1, 3)]).toEqual(
    [2, 2, 0, 0],
  )
})
