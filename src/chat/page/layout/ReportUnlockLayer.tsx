import { NETWORK_NOTICE_TEXT } from '@/platform/networkNotice.ts'
import { tellMissingCode } from '@/platform/tellMissingCode.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { useLateComponent } from './useLateComponent.ts'

/** The way to unlock a report; its code comes with the first one that is asked for. */
export function ReportUnlockLayer({ controller: { reportUnlocking } }: { controller: ChatController }) {
  const request = reportUnlocking.useUnlocking(state => state.request)
  const Sheets = useLateComponent(
    () => import('../sheets/ReportUnlockSheets.tsx'),
    request,
    askedAtMs => void tellMissingCode(NETWORK_NOTICE_TEXT, askedAtMs),
  )
  return Sheets && <Sheets unlocking={reportUnlocking} />
}
