/*
 * Shows the user as the fixed first half of a 合盘 and lists the candidates for the second half.
 * Taps on candidates go through one handler, which refuses minors, sends people without a birth or
 * under edit to the form, and reports the rest as the choice. The row's second line and its action
 * label are worked out from the same flags, so they must change together with the handler. The
 * caller does the work and tells of it through `pending`.
 */
import { useState } from 'react'
import { testIdProps } from '@/ui/testIdProps.ts'
import { NewPersonRow, PersonRow } from '../../kit/PersonRow.tsx'
import { PeopleCaption, RitualPeoplePanel } from '../../kit/RitualPeoplePanel.tsx'
import type { HepanCandidate } from '../../payloads/ritualCandidates.ts'

interface HepanPickScreenProps {
  candidates: readonly HepanCandidate[]
  /**
   * A tap on this candidate opens the form again even though the birth is on record, and the row
   * says 改信息 instead of 选 TA.
   */
  editedId?: string
  selfLabel: string
  /**
   * True while a choice is being handled: the panel makes the list inert, and the rows other than
   * the picked one fade.
   */
  pending: boolean
  onPick: (candidate: HepanCandidate) => void
  /** For somebody whose birth isn't on record or isn't right, or for a new person. */
  onFillNew: (candidate?: HepanCandidate) => void
}

const TID = 'hepan-pick.pick_b'

/** The user at one end; whoever is chosen stands at the other. */
export function HepanPickScreen({
  candidates,
  editedId,
  selfLabel,
  pending,
  onPick,
  onFillNew,
}: HepanPickScreenProps) {
  // Not reset when a choice fails. It lights a row only together with `pending`, so a stale id
  // does no harm.
  const [pickedId, setPickedId] = useState<string>()

  function handleTap(candidate: HepanCandidate) {
    // A minor's row is faded but still a clickable button, so this return is what keeps a minor
    // from being chosen.
    if (candidate.isMinor) return
    // With `editedId` 'a', a tap on candidate 'a' goes to the form and never reaches `onPick`,
    // whatever `hasBirth` says.
    if (!candidate.hasBirth || candidate.id === editedId) return onFillNew(candidate)
    setPickedId(candidate.id)
    onPick(candidate)
  }

  return (
    <RitualPeoplePanel title="合 盘" pending={pending} testId={TID} listTestId={`${TID}.scroll`}>
      <PeopleCaption>这一头 · 你</PeopleCaption>
      <div className="flex shrink-0 items-center justify-between rounded-14 border border-cinnabar/80 bg-cinnabar/10 px-16 py-13">
        <span className="flex min-w-0 flex-col gap-4">
          <span className="truncate font-body text-17 text-cinnabar-2">{selfLabel || '我'}</span>
          <span className="font-ui text-12 text-ink-faint">用你的档案</span>
        </span>
        <span className="shrink-0 rounded-full border border-cinnabar/60 px-10 py-4 font-body text-11 text-cinnabar-2">
          已备好
        </span>
      </div>
      <PeopleCaption className="mt-14">那一头 · TA</PeopleCaption>
      {candidates.map(candidate => {
        const { id, label } = candidate
        // Both halves are needed: without `pending` the row would stay lit after the attempt has
        // ended.
        const isPicked = pending && id === pickedId
        return (
          <PersonRow
            key={id}
            label={label}
            line={<CandidateLine {...candidate} />}
            isLit={isPicked}
            end={<CandidateAction {...candidate} isPicked={isPicked} isEdited={id === editedId} />}
            className={candidate.isMinor ? 'opacity-40' : pending && !isPicked ? 'opacity-45' : undefined}
            onClick={() => handleTap(candidate)}
            testId={`${TID}.candidate.${id}`}
          />
        )
      })}
      <NewPersonRow
        className={pending ? 'mt-4 opacity-45' : 'mt-4'}
        onClick={() => onFillNew()}
        testId={`${TID}.add-new`}
      >
        ＋ TA 不在名单里 · 现场填一次
      </NewPersonRow>
      <p className="text-center font-body text-12 text-ink-faint">填一次即存进亲友档案，往后直接选。</p>
    </RitualPeoplePanel>
  )
}

function CandidateLine({ id, isMinor, hasBirth }: HepanCandidate) {
  if (isMinor) {
    return <span {...testIdProps(`${TID}.candidate.${id}.minor-blocked`)}>暂不支持未满 14 岁者参与合盘</span>
  }
  return hasBirth ? '已备好生辰' : <span className="text-amber-warm">生辰未录 · 点选补录一次</span>
}

interface CandidateActionProps extends HepanCandidate {
  isPicked: boolean
  isEdited: boolean
}

function CandidateAction({ isMinor, hasBirth, isPicked, isEdited }: CandidateActionProps) {
  const look = 'shrink-0 font-body text-13'
  // Comes first, as in `handleTap`, so a minor without a birth reads 不可选 and isn't offered 补录.
  if (isMinor) return <span className={`${look} text-ink-faint`}>不可选</span>
  if (isPicked) {
    return (
      <span className={`${look} text-cinnabar-2`} {...testIdProps(`${TID}.pending`)}>
        正在备好…
      </span>
    )
  }
  // A missing birth outranks the edit: someone under edit whose birth is missing still reads 补录.
  const action = !hasBirth ? '补录 ›' : isEdited ? '改信息 ›' : '选 TA ›'
  return <span className={`${look} text-ink-soft`}>{action}</span>
}
