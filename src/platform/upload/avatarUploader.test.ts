/*
 * Runs the avatar upload against a stubbed fetch and a transport that records what it is handed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { avatarUploader } from './avatarUploader.ts'
import { type InlineFile, setUploadInlineTransport } from './uploadInline.ts'

beforeEach(() => vi.stubGlobal('fetch', async () => new Response('头像')))
afterEach(() => vi.unstubAllGlobals())

// This has to stay the first test: the transport lives in a module variable, and once a later test
// has set it, nothing takes it away.
test('before the app has started nothing can be uploaded', async () => {
  await expect(avatarUploader.upload({ uri: 'blob:x' })).rejects.toThrow('[uploader] 上传传输未注入')
})

// The second address shows that query and hash go before the last slash is looked for, or the name
// would be "b.gif". In the third, a given name without an extension wins over the address, so its
// ".png" doesn't count.
test.each([
  { picture: { uri: 'blob:https://app.example/1.png' }, name: 'upload', mime: 'application/octet-stream' },
  { picture: { uri: 'https://app.example/p/a.JPG?x=/b.gif#c' }, name: 'a.JPG', mime: 'image/jpeg' },
  {
    picture: { uri: 'https://app.example/a.png', name: 'face' },
    name: 'face',
    mime: 'application/octet-stream',
  },
  { picture: { uri: 'blob:x', name: 'a.webp', mimeType: 'image/x' }, name: 'a.webp', mime: 'image/x' },
])('$picture is sent as $name, $mime', async ({ picture, name, mime }) => {
  const sent: InlineFile[] = []
  setUploadInlineTransport(async file => {
    sent.push(file)
    return { id: 'f1', spaceId: 's1', uri: 'drive/f1' }
  })
  expect(await avatarUploader.upload(picture)).toEqual({
    avatarRef: 'drive:s1:f1',
    url: 'drive/f1',
    key: 'f1',
  })
  // `btoa` takes no characters above 255, so the text is first turned into its UTF-8 bytes.
  expect(sent).toEqual([
    { name, mime, base64: btoa(String.fromCharCode(...new TextEncoder().encode('头像'))) },
  ])
})
