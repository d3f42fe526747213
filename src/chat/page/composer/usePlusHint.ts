import { useEffect, useState } from 'react'
import { kvStore } from '@/platform/kvStore.ts'
import { PLUS_MENTION } from '@/shared/chat/guideLines.ts'
import type { ChatController } from '../controller/createChatController.ts'

const PLUS_GUIDE_SEEN_KEY = 'tavik.chat.plus-guide-seen'

export type PlusHint = ReturnType<typeof usePlusHint>

/** The button shines from the master's first word about it until it has been opened. */
export function usePlusHint({ useChatPage }: ChatController) {
  const [isSeen, setSeen] = useState(true)
  const isDue = useChatPage(
    ({ messages }) =>
      !isSeen && messages.some(({ role, text }) => role === 'avatar' && PLUS_MENTION.test(text)),
  )

  useEffect(() => {
    void kvStore.get(PLUS_GUIDE_SEEN_KEY).then(seen => setSeen(seen === '1'))
  }, [])

  function markSeen() {
    setSeen(true)
    // At worst it shines once more.
    kvStore.set(PLUS_GUIDE_SEEN_KEY, '1').catch(() => {})
  }

  return { isDue, markSeen }
}
