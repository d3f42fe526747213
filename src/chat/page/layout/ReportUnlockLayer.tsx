import { type ComponentType, useEffect, useState } from 'react'
import { notifier } from '@/platform/notifier.ts'
import type { ReportUnlocking } from '../controller/actions/reportUnlocking.ts'
import type { ChatController } from '../controller/createChatController.ts'

type Sheets = ComponentType<{ unlocking: ReportUnlocking }>

/** The way to unlock a report; its code comes with the first one that is asked for. */
export function ReportUnlockLayer({ controller: { reportUnlocking } }: { controller: ChatController }) {
  const request = reportUnlocking.useUnlocking(state => state.request)
  const [Sheets, setSheets] = useState<Sheets | null>(null)

  useEffect(() => {
    if (!request || Sheets) return
    import('../sheets/ReportUnlockSheets.tsx').then(
      code => setSheets(() => code.default),
      () => notifier.toast('网络不稳，请重试'),
    )
  }, [request, Sheets])

  return Sheets && <Sheets unlocking={reportUnlocking} />
}
