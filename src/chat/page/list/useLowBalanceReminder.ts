import { useEffect, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import type { LowBalanceReminder } from '@/shared/payments/lowBalanceReminder.ts'

/** Asked for after each answer, and gone with the next question. */
export function useLowBalanceReminder() {
  const status = useChatStore(({ chat }) => chat.status)
  const [reminder, setReminder] = useState<LowBalanceReminder | null>(null)
  useEffect(() => {
    if (status === 'sending') setReminder(null)
    if (status !== 'done') return
    let isCurrent = true
    quietApiClient
      .getLowBalanceReminder()
      .then(answer => isCurrent && setReminder(answer.reminder ?? null))
      .catch(error => console.warn('[chat] getLowBalanceReminder 失败,不出提醒条', error))
    return () => {
      isCurrent = false
    }
  }, [status])
  return { reminder, dismiss: () => setReminder(null) }
}
