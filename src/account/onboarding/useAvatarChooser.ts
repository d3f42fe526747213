/*
 * Takes the path from a picker event, uploads the picture and then sets the returned reference on
 * the user's identity. The state holds the preview and whether it is still being saved. If choices
 * overlap, each runs to its end, but one whose path is no longer previewed leaves the state alone.
 */
import { useEffect, useRef, useState } from 'react'
import type { AvatarPicture } from '@/platform/upload/avatarUploader.ts'
import type { ChooseAvatarEvent } from './ChooseAvatarButton.tsx'

interface AvatarChooserDeps {
  upload(picture: AvatarPicture): Promise<{ avatarRef: string }>
  updateIdentity(change: { avatarRef: string }): Promise<unknown>
}

interface AvatarChooserOptions {
  /** Told of a failure even after the page has closed. */
  onError?(error: unknown): void
}

const NOTHING_CHOSEN = { previewPath: '', saving: false }

/** Uploads a picture chosen in the surrounding app's picker and makes it the user's. */
export function useAvatarChooser(deps: AvatarChooserDeps, options: AvatarChooserOptions = {}) {
  const [state, setState] = useState(NOTHING_CHOSEN)
  // Refreshed after each render, so that even a handler kept from an earlier render starts with
  // the newest callbacks. A run reads them once at its start and keeps them across its awaits.
  const latest = useRef({ deps, options })
  useEffect(() => {
    latest.current = { deps, options }
  })

  async function onChooseAvatar(event: ChooseAvatarEvent) {
    const path = avatarUrlFromChooseEvent(event)
    if (!path) return
    const { upload, updateIdentity } = latest.current.deps
    const { onError } = latest.current.options
    /** Unless another picture was chosen meanwhile. */
    const settle = (previewPath: string) =>
      setState(current => (current.previewPath === path ? { previewPath, saving: false } : current))

    setState({ previewPath: path, saving: true })
    try {
      const { avatarRef } = await upload(avatarFileFromPath(path))
      await updateIdentity({ avatarRef })
      settle(path)
    } catch (error) {
      // Clears the preview whether the upload or the identity update failed. An earlier choice
      // doesn't come back.
      settle('')
      onError?.(error)
    }
  }

  return { state, onChooseAvatar }
}

/** Empty when nothing was chosen. */
export function avatarUrlFromChooseEvent({ detail }: ChooseAvatarEvent): string {
  const url = detail?.avatarUrl
  return typeof url === 'string' ? url.trim() : ''
}

export function avatarFileFromPath(path: string): Required<AvatarPicture> {
  // The query goes first, since it may contain slashes itself: /tmp/me.png?x=1 becomes
  // /tmp/me.png, then me.png. A path that ends in a slash leaves nothing and gets the name avatar.
  const name = path.replace(/[?#].*$/s, '').replace(/^.*\//s, '')
  return { uri: path, name: name || 'avatar', mimeType: '' }
}
