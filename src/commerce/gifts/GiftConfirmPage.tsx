/*
 * Shows a hint that gifts are made elsewhere, and ties the page's share message to the gift batch.
 * Sharing reads the target, answers with the message and leaves the arming to send, whose result
 * decides where the user goes next. Shortfalls can come from that or from the batch state, and
 * both end up in the same dialog.
 */
import { useRef, useState } from 'react'
import { replaceRoute } from '@/navigation/replaceRoute.ts'
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { useShareMessage } from '@/pagestack/shareMessage.ts'
import { notifier } from '@/platform/notifier.ts'
import { GIFT_CONFIRM_PAGE_PATH, GIFT_DETAIL_PAGE_PATH } from '@/shared/pagePaths.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { GiftShortfallDialog } from './GiftShortfallDialog.tsx'
import { GiftsElsewhere } from './GiftsElsewhere.tsx'
import type { GiftShortfall } from './giftFailure.ts'
import { requestGiftSelectionReset } from './giftSelection.ts'
import { giftShareMessage, plainShareMessage } from './giftShare.ts'
import { useGiftBatch } from './useGiftBatch.ts'

function GiftConfirmPage() {
  // Gifts are made in the mini-program: here nothing is chosen, and none is ever ready to be sent.
  const { state, readShareTarget, armCurrent } = useGiftBatch(null)
  // Null until arming falls short; from then on it takes precedence over the shortfalls in the
  // batch state.
  const [missing, setMissing] = useState<GiftShortfall[] | null>(null)
  const leavePage = useLeavePage()
  const hasLeft = useRef(false)

  function leave(notice?: string) {
    // The header, the dialog and a failed send can each get here. The ref changes at once, without
    // waiting for a render, so a second call neither leaves again nor shows another notice.
    if (hasLeft.current) return
    hasLeft.current = true
    if (notice) notifier.toast(notice)
    leavePage()
  }

  useShareMessage(() => {
    const target = readShareTarget()
    // A share needs a message in any case, so without a target it gets the plain one.
    if (!target) {
      notifier.toast('先等这份礼物准备好再分享')
      return plainShareMessage()
    }
    // Not awaited, because the message is returned in this same call while the arming still runs.
    void send(target.giftId)
    return giftShareMessage(target.claimToken, target.reportTypes)
  })

  async function send(giftId: string) {
    // With shortfalls the page stays open, so that the dialog can show them; leaving follows when
    // it is closed. Other failures leave at once and take their notice along.
    const result = await armCurrent()
    if (result.ok) {
      requestGiftSelectionReset()
      replaceRoute(GIFT_DETAIL_PAGE_PATH, { giftId })
    } else if (result.shortfalls) setMissing(result.shortfalls)
    else leave(result.notice)
  }

  return (
    <PageShell
      header={<SecondaryPageHeader title="赠送报告卡" onBack={leave} />}
      overlay={
        <GiftShortfallDialog
          shortfalls={missing ?? (state.kind === 'failed' ? state.shortfalls : null)}
          onClose={leave}
        />
      }
    >
      <GiftsElsewhere tid="gift-confirm.weapp-only" />
    </PageShell>
  )
}

export default wrapPage(withLoginRequired(GiftConfirmPage, GIFT_CONFIRM_PAGE_PATH))
