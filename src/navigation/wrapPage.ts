import type { ComponentType } from 'react'

/** Every page module exports its page through here: the one place for whatever all pages come to share. */
export function wrapPage<Page extends ComponentType>(page: Page): Page {
  return page
}
