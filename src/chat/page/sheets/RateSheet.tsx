/*
 * Lets the user score a report from 1 to 5 with a single tap. The tap doesn't send anything at
 * once: it stores the score with the layer it was made on, the row shows the choice, and an effect
 * calls rateReport after a short delay. While that pick waits, the sheet can't be closed, dragged
 * away, muted or scored again. A pick counts only for the layer object it was made on, so the next
 * opening starts clean.
 */
import { useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { isOffLeanScore } from '../cards/reportRating.ts'
import type { ChatLayerOf } from '../controller/actions/ChatLayer.ts'
import { ShixiongAvatar } from '../messages/MasterAvatar.tsx'
import type { ChatLayerProps } from './ChatLayerProps.ts'
import { SheetCloseButton } from './SheetCloseButton.tsx'

/**
 * The position gives the score: the first label is sent as 1, the last as 5.
 */
const RATING_LABELS = ['不着边', '沾点边', '有点意思', '挺准的', '句句入心']
/** The user sees what they have picked. */
const RATE_PICK_COMMIT_DELAY_MS = 460

/** How well a report spoke to the user. */
export default function RateSheet({ layer, controller }: ChatLayerProps<'rating'>) {
  const { closeLayer } = controller.messageActions
  const { rateReport, muteRating } = controller.feedback
  const isMuted = controller.useChatPage(page => page.isRatingMuted)
  const [picked, setPicked] = useState<{ score: number; layer: ChatLayerOf<'rating'> } | null>(null)
  // Compared by identity, so a pick left over from an earlier layer reads as none, and no effect
  // has to reset the state. With the sheet closed the layer is null and matches no pick.
  const pickedScore = picked && picked.layer === layer ? picked.score : null

  // The value returned by clock.after is the effect's cleanup: if the layer changes or the sheet
  // unmounts within the 460 ms, React runs it before the score is sent. The score goes out with
  // the layer stored beside it.
  useEffect(() => {
    if (!picked || picked.layer !== layer) return
    return clock.after(RATE_PICK_COMMIT_DELAY_MS, () => void rateReport(picked.layer, picked.score))
  }, [picked, layer, rateReport])

  return (
    <BottomSheet
      visible={layer !== null}
      onClose={() => pickedScore === null && closeLayer()}
      dragToClose={pickedScore === null}
    >
      <div
        className="px-20 pt-22 pb-[calc(24px+env(safe-area-inset-bottom,0px))] font-chat"
        {...testIdProps('chat.rate-sheet')}
      >
        <div className="flex items-center gap-10">
          <ShixiongAvatar size={34} />
          <h2 className="min-w-0 flex-1 text-16 text-ink">这个报告，可还入你心？</h2>
          <SheetCloseButton
            disabled={pickedScore !== null}
            onClose={closeLayer}
            tid="chat.rate-sheet.close"
          />
        </div>
        <div className="mt-22 grid grid-cols-5 gap-6">
          {RATING_LABELS.map((label, index) => (
            <Score
              key={label}
              score={index + 1}
              label={label}
              picked={pickedScore}
              isOffLean={layer !== null && isOffLeanScore(layer.lean, index + 1)}
              onPick={score => layer && setPicked({ score, layer })}
            />
          ))}
        </div>
        {layer?.source === 'thumbs' && !isMuted && (
          <button
            type="button"
            disabled={pickedScore !== null}
            className="tap-area relative mx-auto mt-20 block cursor-pointer text-12 text-ink-faint underline decoration-hair underline-offset-4 transition-opacity disabled:opacity-0"
            onClick={muteRating}
            {...testIdProps('chat.rate-sheet.mute')}
          >
            不再展示打分功能
          </button>
        )}
      </div>
    </BottomSheet>
  )
}

interface ScoreProps {
  score: number
  label: string
  picked: number | null
  /** Goes against the thumb that opened the sheet. */
  isOffLean: boolean
  onPick: (score: number) => void
}

/**
 * With nothing picked, scores that go against the thumb are smaller and paler but can still be
 * tapped. After a pick of 4, the 4 is highlighted, the other four fade, and further taps are
 * ignored, so the first one stands.
 */
function Score({ score, label, picked, isOffLean, onPick }: ScoreProps) {
  const isPicked = picked === score
  return (
    <button
      type="button"
      aria-pressed={isPicked}
      className={classNames(
        'flex cursor-pointer flex-col items-center gap-6 rounded-12 border py-12 transition-[opacity,scale]',
        isPicked
          ? 'border-cinnabar bg-cinnabar-soft text-cinnabar'
          : 'border-hair bg-paper-card text-ink-soft',
        picked !== null && !isPicked && 'opacity-30',
        picked === null && isOffLean && 'scale-92 opacity-55',
      )}
      onClick={() => picked === null && onPick(score)}
      {...testIdProps(`chat.rate-sheet.score-${score}`)}
    >
      <span className="font-brush text-24 leading-none">{score}</span>
      <span className="whitespace-nowrap text-12">{label}</span>
    </button>
  )
}
