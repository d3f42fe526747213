/*
 * Shows an illustration and one sentence that sends the user to the mini-program for giving cards;
 * the caller supplies the test id.
 */
import { GiftIllustration } from '@/ui/reportCard/GiftIllustration.tsx'
import { GIFT_ILLUSTRATION_SCALES } from '@/ui/reportCard/giftLook.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * Exported because the resend button on a sent gift shows the same sentence as a toast.
 */
export const GIFTS_ELSEWHERE_TEXT = '赠送报告卡请在微信小程序里使用'

/** Stands in place of everything that makes or sends a gift. */
export const GiftsElsewhere = ({ tid }: { tid: string }) => (
  <div className="flex flex-col items-center pt-72">
    <GiftIllustration scale={GIFT_ILLUSTRATION_SCALES.claimDetail} />
    <p className="mt-32 text-center font-body text-15 text-ink-soft" {...testIdProps(tid)}>
      {GIFTS_ELSEWHERE_TEXT}
    </p>
  </div>
)
