/*
 * Shows the name and the birth once more before a name is read, with a link to change them and a
 * button to go on. The name is split into tiles by `confirmNameTiles`, and each tile picks its
 * text size by its own length, so one long part does not shrink the others. The screen decides
 * nothing itself: both actions are callbacks.
 */
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { QuietLink } from '../kit/QuietLink.tsx'
import { RitualBottomButton } from '../kit/RitualBottomButton.tsx'
import { RitualCheckScreen } from '../kit/RitualCheckScreen.tsx'
import type { CemingConfirmView } from '../payloads/parseCemingConfirm.ts'
import { confirmNameTiles, LONG_NAME } from './confirmNameTiles.ts'

interface CemingConfirmScreenProps {
  /**
   * `name` may be empty, in which case the button asks for a name instead of offering to read it.
   * `birthSummary` is shown just as it comes.
   */
  view: CemingConfirmView
  /** Something about the name or the birth is wrong. */
  onEdit: () => void
  /**
   * Called with or without a name, since the button is not disabled. The caller has to tell the
   * two cases apart by the same test of `view.name` that chooses the button's text.
   */
  onConfirm: () => void
}

/** The name as it will be read, and the birth that belongs to it. */
export const CemingConfirmScreen = ({ view, onEdit, onConfirm }: CemingConfirmScreenProps) => (
  <RitualCheckScreen testId="name-confirm">
    <p className="font-body text-12 text-ink-faint tracking-[0.24em]">解 名</p>
    <div className="mt-24 flex flex-wrap justify-center gap-12" {...testIdProps('name-confirm-name')}>
      {confirmNameTiles(view.name).map((tile, index) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a character may come twice
          key={index}
          className={classNames(
            'wrap-anywhere flex min-h-84 min-w-76 items-center justify-center text-balance rounded-16 border border-hair bg-paper-card px-12 py-10 text-center font-brush text-ink leading-[1.25]',
            tile.length > LONG_NAME ? 'text-24' : 'text-40',
          )}
        >
          {tile}
        </span>
      ))}
    </div>
    <p
      className="mt-28 rounded-full border border-hair px-18 py-9 font-body text-14 text-ink-soft tabular-nums"
      {...testIdProps('name-confirm-birth')}
    >
      {view.birthSummary}
    </p>
    <p className="mt-12 font-body text-12 text-ink-faint">出生年份与年纪均以立春为界</p>
    <div className="mt-22">
      <QuietLink onClick={onEdit} testId="name-confirm-edit">
        改名字或生辰
      </QuietLink>
    </div>
    <RitualBottomButton onClick={onConfirm} testId="name-confirm-yes">
      {view.name ? '就测这个名字' : '先填名字'}
    </RitualBottomButton>
  </RitualCheckScreen>
)
