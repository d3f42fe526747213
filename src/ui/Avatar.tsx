/*
 * Shows a person's round picture, or a glyph where there is none to show. The address given wins
 * over the default picture for the gender, and only a source that `avatarKind` calls an image
 * reaches `AvatarPicture`. That one keeps a placeholder in view until the browser reports the
 * picture loaded, and falls back to the same glyph if it fails.
 */
import { useEffect, useState } from 'react'
import { classNames } from './classNames.ts'
import { noMenuImageClass } from './classRecipes.ts'
import { Icon } from './Icon.tsx'
import { avatarGlyphSize, avatarKind } from './tokens/avatarLayout.ts'
import {
  defaultFemaleAvatarUrl,
  defaultMaleAvatarUrl,
  isAvatarLoaded,
  markAvatarLoaded,
  preloadDefaultAvatars,
} from './tokens/defaultAvatars.ts'

interface AvatarProps {
  url?: string | null
  /** Chooses the default picture of someone without one. */
  gender?: string | null
  size?: number
  className?: string
}

export function Avatar({ url, gender, size = 44, className }: AvatarProps) {
  const source = resolveAvatarUrl(url, gender)
  // Runs once after mounting, also for an avatar that has a picture of its own.
  useEffect(preloadDefaultAvatars, [])

  return (
    <div
      className={classNames(
        'relative inline-flex shrink-0 items-center justify-center overflow-hidden rounded-full',
        'border border-hair bg-paper-card',
        className,
      )}
      style={{ width: size, height: size }}
    >
      {source && avatarKind(source).kind === 'image' ? (
        <AvatarPicture key={source} source={source} size={size} />
      ) : (
        <AvatarGlyph size={size} />
      )}
    </div>
  )
}

const AvatarGlyph = ({ size }: { size: number }) => (
  <Icon name="user" color="ink-ghost" size={avatarGlyphSize(size)} />
)

/**
 * `Avatar` keys this by source, so another address mounts it anew. Without the key, `failed` or
 * `loaded` would carry over from the previous picture.
 */
function AvatarPicture({ source, size }: { source: string; size: number }) {
  // A picture known to be loaded starts out visible, with neither placeholder nor fade.
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>(() =>
    isAvatarLoaded(source) ? 'loaded' : 'loading',
  )
  // Nothing leads out of `failed` while the source stays the same; the `img` is gone, so no
  // further load event can come.
  if (state === 'failed') return <AvatarGlyph size={size} />

  function handleLoad() {
    // The state ends with this mount. The mark is for `isAvatarLoaded`, which is asked when a
    // picture mounts.
    markAvatarLoaded(source)
    setState('loaded')
  }
  const isLoaded = state === 'loaded'
  return (
    <>
      {!isLoaded && <AvatarPlaceholder size={size} />}
      <img
        className={noMenuImageClass(
          `relative block size-full object-cover transition-opacity ${isLoaded ? 'opacity-100' : 'opacity-0'}`,
        )}
        src={source}
        alt=""
        draggable={false}
        onLoad={handleLoad}
        onError={() => setState('failed')}
      />
    </>
  )
}

/** Fills the avatar until its picture is there. */
export function AvatarPlaceholder({ size }: { size: number }) {
  // Both circles follow the size down to a least width: 44 gives a ring of 30 and a dot of 18,
  // while 20 gives 18 and 10 instead of 14 and 8.
  const ring = Math.max(18, Math.round(size * 0.68))
  const dot = Math.max(10, Math.round(size * 0.42))
  return (
    <div className="absolute inset-0 flex items-center justify-center bg-paper-card">
      <div
        className="flex shrink-0 items-center justify-center rounded-full border border-cinnabar-d/16 bg-paper-bright/50"
        style={{ width: ring, height: ring }}
      >
        <div className="shrink-0 rounded-full bg-cinnabar-d/18" style={{ width: dot, height: dot }} />
      </div>
    </div>
  )
}

/**
 * Any other gender gives undefined, which ends in the glyph.
 */
export function defaultAvatarFor(gender?: string | null): string | undefined {
  if (gender === 'male') return defaultMaleAvatarUrl
  if (gender === 'female') return defaultFemaleAvatarUrl
  return undefined
}

/**
 * A url of nothing but spaces counts as missing. Any other is passed on as it is, untrimmed.
 */
export const resolveAvatarUrl = (url?: string | null, gender?: string | null) =>
  url?.trim() ? url : defaultAvatarFor(gender)
