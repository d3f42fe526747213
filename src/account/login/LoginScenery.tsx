/*
 * Draws the background image of the login screen, fixed behind the content and deaf to touches, so
 * taps reach what lies under it.
 */
import { useState } from 'react'
import { splashMountainsImage } from '@/ui/brand/splashMountainsImage.ts'
import { classNames } from '@/ui/classNames.ts'

/** Mountains behind the form. They arrive after it, and fade in. */
export function LoginScenery() {
  // Stays false until the image has loaded, so a half-drawn picture is not seen.
  const [isLoaded, setLoaded] = useState(false)
  return (
    <img
      src={splashMountainsImage()}
      alt=""
      onLoad={() => setLoaded(true)}
      className={classNames(
        'tv-login-mountains pointer-events-none fixed inset-0 size-full object-cover object-top transition-opacity duration-500 md:object-center',
        isLoaded ? 'opacity-42' : 'opacity-0',
      )}
    />
  )
}
