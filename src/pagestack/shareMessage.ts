// For hosts with a share menu of their own, such as the mini-program. Here nothing reads the messages.
import { useEffect, useRef } from 'react'
import { usePage } from './PageContext.ts'
import { pageStack } from './pageStack.ts'

/** What the share menu of the surrounding app passes on. */
export interface ShareMessage {
  title: string
  path: string
  imageUrl: string
}

const messages = new Map<string, () => ShareMessage>()

/** Offers the page to the share menu of the surrounding app; `message` is asked when the menu opens. */
export function useShareMessage(message: () => ShareMessage) {
  const { key } = usePage()
  const latest = useRef(message)
  useEffect(() => {
    latest.current = message
  })
  useEffect(() => {
    messages.set(key, () => latest.current())
    return () => void messages.delete(key)
  }, [key])
}

/** The message of the page on top; null where the page offers none. */
export function currentShareMessage(): ShareMessage | null {
  const page = pageStack.top()
  return (page && messages.get(page.key)?.()) ?? null
}
