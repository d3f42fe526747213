/*
 * Turns a chosen avatar into a trimmed URL or a file description for upload.
 */
import type { AvatarPicture } from '@/platform/upload/avatarUploader.ts'
import type { ChooseAvatarEvent } from './ChooseAvatarButton.tsx'

/** Empty when nothing was chosen. */
export function avatarUrlFromChooseEvent({ detail }: ChooseAvatarEvent): string {
  const url = detail?.avatarUrl
  return typeof url === 'string' ? url.trim() : ''
}

export function avatarFileFromPath(path: string): Required<AvatarPicture> {
  // The query goes first, as it may hold slashes: 'a/b.png?x=/c' gives 'b.png'. 'a/' leaves
  // nothing and becomes 'avatar'.
  const name = path.replace(/[?#].*$/s, '').replace(/^.*\//s, '')
  return { uri: path, name: name || 'avatar', mimeType: '' }
}
