/*
 * Checks the name a picture is sent under: its own if that has an ending, otherwise a numbered one
 * with an ending from its type.
 */
import { expect, test } from 'vitest'
import { chatImageFileName } from './pickedImage.ts'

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
