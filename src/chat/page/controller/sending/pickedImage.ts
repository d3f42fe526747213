/** A picture that the user chose to send. */
export interface PickedImage {
  path: string
  type?: string
  size?: number
  originalFileObj?: File
}

export const IMAGE_ONLY_DEFAULT_TEXT = '请看看我刚上传的图片。'

const EXTENSIONS: ReadonlyMap<string, string> = new Map([
  ['image/png', 'png'],
  ['image/gif', 'gif'],
  ['image/webp', 'webp'],
  ['image/jpeg', 'jpg'],
])

/**
 * Undefined means that nobody told the size; 0 means an empty file. Callers have to tell the two
 * apart.
 */
export const sizeOf = ({ size, originalFileObj }: PickedImage) => size ?? originalFileObj?.size

export const imageExtensionFor = (mimeType: string) => EXTENSIONS.get(mimeType)

/** Pickers often say nothing of the type: then the path's ending tells it. */
export function imageMimeOf({ path, type, originalFileObj }: PickedImage): string {
  // The file's own type goes before the picker's, and what doesn't start with `image/` is passed
  // over.
  const given = [originalFileObj?.type, type].find(candidate => candidate?.startsWith('image/'))
  const [, ending] = /\.(png|gif|webp)$/i.exec(path) ?? []
  return given ?? (ending ? `image/${ending.toLowerCase()}` : 'image/jpeg')
}

export function chatImageFileName(image: PickedImage, index: number): string {
  const name = image.originalFileObj?.name || (image.path.split(/[/\\]/).at(-1) ?? '')
  // '手相.JPG' stays as it is. '/tmp/cache/blob' with type image/png and index 0 becomes
  // 'chat-image-1.png'; image/heic isn't in `EXTENSIONS` and gets 'jpg'.
  if (/\.[A-Za-z0-9]+$/.test(name)) return name
  return `chat-image-${index + 1}.${imageExtensionFor(imageMimeOf(image)) ?? 'jpg'}`
}
