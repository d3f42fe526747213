/*
 * Asks for two things in order, the relation and then the stage it has reached, and hands both to
 * onNext together. The stages are out of reach until a relation is chosen, and the button stays
 * disabled until both are there. Until then the choices live only in this component.
 */
import { type ReactNode, useState } from 'react'
import {
  HEPAN_RELATION_LABELS,
  HEPAN_RELATIONS,
  HEPAN_STAGE_LABELS,
  HEPAN_STAGES,
  type HepanRelation,
  type HepanStage,
} from '@/shared/hepanRelations.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualBottomButton } from '../kit/RitualBottomButton.tsx'
import { PeopleCaption } from '../kit/RitualPeoplePanel.tsx'
import { RitualScreenColumn } from '../kit/RitualScreenColumn.tsx'
import { RitualTitle } from '../kit/RitualTitledPanel.tsx'

/**
 * Typed over the whole of HepanRelation, so a relation added there doesn't compile until it has
 * its examples here.
 */
const EXAMPLES: Readonly<Record<HepanRelation, string>> = {
  romance: '夫妻·情侣·相亲',
  partner: '搭伙做事·同事',
  friend: '闺蜜·兄弟·搭子',
}

/** What the two are to each other, and how far it has gone. */
export function HepanSetupScreen({
  onNext,
}: {
  onNext: (relation: HepanRelation, stage: HepanStage) => void
}) {
  const [relation, setRelation] = useState<HepanRelation>()
  // Survives a change of relation: the key stays chosen, and only its label is looked up anew.
  const [stage, setStage] = useState<HepanStage>()

  // Before a relation is chosen, the stages borrow the wording of 'romance' so that the row isn't
  // blank; inert keeps clicks and focus away from them, and the opacity makes that visible. The
  // bottom button tests relation and stage again in onClick, which also narrows both from
  // undefined for onNext.
  return (
    <RitualScreenColumn
      className="animate-mask-in pt-[calc(env(safe-area-inset-top,0px)+72px)]"
      testId="hepan-setup"
    >
      <RitualTitle>合 盘</RitualTitle>
      <div
        className="mx-auto min-h-0 w-full max-w-480 flex-1 overflow-y-auto overscroll-contain px-(--tv-ritual-page-x) pt-40 pb-170"
        {...testIdProps('hepan-setup.scroll')}
      >
        <PeopleCaption>看哪种关系</PeopleCaption>
        <div className="mt-12 mb-36 flex gap-10">
          {HEPAN_RELATIONS.map(key => (
            <Chip
              key={key}
              isChosen={key === relation}
              onClick={() => setRelation(key)}
              testId={`hepan-setup.rel.${key}`}
            >
              <span className="font-brush text-21">{[...HEPAN_RELATION_LABELS[key]].join(' ')}</span>
              <span className="mt-6 whitespace-nowrap text-10 text-ink-faint">{EXAMPLES[key]}</span>
            </Chip>
          ))}
        </div>
        <div inert={!relation} className={classNames('transition-opacity', !relation && 'opacity-35')}>
          <PeopleCaption>处到哪一步了</PeopleCaption>
          <div className="mt-12 flex gap-10">
            {HEPAN_STAGES.map(key => (
              <Chip
                key={key}
                isChosen={key === stage}
                onClick={() => setStage(key)}
                testId={`hepan-setup.stage.${key}`}
              >
                <span className="text-15">{HEPAN_STAGE_LABELS[relation ?? 'romance'][key]}</span>
              </Chip>
            ))}
          </div>
        </div>
      </div>
      <RitualBottomButton
        disabled={!relation || !stage}
        onClick={() => relation && stage && onNext(relation, stage)}
        testId="hepan-setup.next"
      >
        下一步 · 定两个人
      </RitualBottomButton>
    </RitualScreenColumn>
  )
}

interface ChipProps {
  isChosen: boolean
  onClick: () => void
  testId: string
  children: ReactNode
}

/**
 * The aria-pressed tells assistive technology which chip is chosen, which is otherwise shown by
 * colours alone. Together flex-1 and min-w-0 give the chips of a row equal widths, however long
 * their texts are.
 */
const Chip = ({ isChosen, onClick, testId, children }: ChipProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    className={classNames(
      'flex min-w-0 flex-1 flex-col items-center justify-center rounded-14 border px-2 py-16 font-body transition-colors',
      isChosen
        ? 'border-(--tv-seg-on-ink) bg-(--tv-seg-on-bg) text-ink'
        : 'border-hair bg-paper-card text-ink-soft',
    )}
    onClick={onClick}
    {...testIdProps(testId)}
  >
    {children}
  </button>
)
