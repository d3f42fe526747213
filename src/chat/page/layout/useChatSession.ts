import { useLayoutEffect, useState } from 'react'
import { usePage } from '@/pagestack/PageContext.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { createChatSession } from '../session/createChatSession.ts'

/** The session of the page that asks, for as long as the page is there. */
export function useChatSession() {
  const page = usePage()
  const [session] = useState(() => createChatSession(page))
  // Before the first drawing: the greeting of an empty chat must not flash up where a conversation is.
  useLayoutEffect(() => session.open(), [session])
  usePageShow(session.pageShown)
  return session
}
