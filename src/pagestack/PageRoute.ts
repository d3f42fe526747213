import type { ComponentType } from 'react'

/** One row of the route table. */
export interface PageRoute {
  /** The path that in-app navigation uses and the stack records. */
  path: string
  /** The address shown instead of the path. */
  shortPath?: string
  title: string
  load(): Promise<{ default: ComponentType }>
  /** The page draws its own header in every target. */
  navigationStyle?: 'custom'
  enableShareAppMessage?: boolean
  /** The page fits the screen and never scrolls. */
  disableScroll?: boolean
}
