import { notifier } from './notifier.ts'

export type ImageSource = 'album' | 'camera'

/** A picture as the picker gives it; `path` can be drawn and uploaded. */
export interface ImagePickerFile {
  path: string
  type: string
  size: number
  originalFileObj: File
}

export interface ImagePicker {
  /** Call it within the tap that asks for it. Rejects with the message "cancel" when the user closes it. */
  pick(options: { count: number; sources: readonly ImageSource[] }): Promise<ImagePickerFile[]>
}

/** The file dialog of the browser or of the phone. It knows no limit: the first ones are taken, and the user is told. */
export const imagePicker: ImagePicker = {
  pick: ({ count, sources }) =>
    new Promise((resolve, reject) => {
      const input = document.createElement('input')
      input.type = 'file'
      input.accept = 'image/*'
      input.multiple = count > 1
      if (!sources.includes('album')) input.setAttribute('capture', 'environment')
      input.addEventListener('cancel', () => reject(new Error('cancel')))
      input.addEventListener('change', () => {
        const files = [...(input.files ?? [])]
        if (files.length > count) notifier.toast(`一次最多 ${count} 张，其余的请再选一次`, { duration: 3000 })
        resolve(files.slice(0, count).map(pickedFile))
      })
      input.click()
    }),
}

function pickedFile(file: File): ImagePickerFile {
  return { path: URL.createObjectURL(file), type: file.type, size: file.size, originalFileObj: file }
}

/** Gives back the memory of a picked picture, which can't be drawn from then on. */
export function releasePicture(path: string) {
  if (path.startsWith('blob:')) URL.revokeObjectURL(path)
}
