/*
 * Turns a picture at a local address into a file in the user's drive and returns what the profile
 * needs to refer to it. The content is fetched, read as a data URL and cut down to its base64
 * part, while name and type are worked out from the picture's description. All of it then goes to
 * `uploadInline`, which throws until the app has set a transport.
 */
import { uploadInline } from './uploadInline.ts'

export interface AvatarPicture {
  /** A local address such as an object URL. */
  uri: string
  name?: string
  mimeType?: string
}

export interface UploadedAvatar {
  /** What the profile stores. */
  avatarRef: string
  url: string
  key: string
}

export interface AvatarUploader {
  upload(picture: AvatarPicture): Promise<UploadedAvatar>
}

export const avatarUploader: AvatarUploader = {
  async upload(picture) {
    const content = await (await fetch(picture.uri)).blob()
    const base64 = base64Of(await readAsDataUrl(content))
    const { id, spaceId, uri, externalUrl } = await uploadInline({ ...fileOf(picture), base64 })
    // An empty `externalUrl` also gives way to `uri`, hence `||`. For the space "s1" and the id
    // "f1" the reference is "drive:s1:f1".
    return { avatarRef: `drive:${spaceId}:${id}`, url: externalUrl || uri, key: id }
  },
}

const IMAGE_TYPES: Readonly<Record<string, string>> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  webp: 'image/webp',
  gif: 'image/gif',
}

function fileOf({ uri, name: givenName, mimeType }: AvatarPicture): { name: string; mime: string } {
  const name = givenName || fileNameOf(uri) || 'upload'
  // Without a dot the extension is empty, finds no type in the table and ends as
  // "application/octet-stream". "a.JPG" gives "jpg", because the table's keys are in lower case.
  const extension = /\.([^.]+)$/.exec(name)?.[1]?.toLowerCase() ?? ''
  return { name, mime: mimeType || IMAGE_TYPES[extension] || 'application/octet-stream' }
}

function fileNameOf(uri: string): string {
  // The end of a blob address is no name that a file could bear, and a data address holds the
  // content itself; the empty result lets the caller go on to "upload".
  return /^(blob|data):/.test(uri) ? '' : uri.replace(/[#?].*$/s, '').replace(/^.*\//s, '')
}

function base64Of(text: string): string {
  // "data:image/png;base64,AAAA" becomes "AAAA". The first comma ends the header, and base64
  // itself contains none.
  return text.startsWith('data:') ? text.slice(text.indexOf(',') + 1) : text
}

function readAsDataUrl(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error ?? new Error('[avatar-uploader.h5] FileReader 读取失败'))
    reader.readAsDataURL(content)
  })
}
