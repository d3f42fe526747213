/*
 * Asks for confirmation of a suggested question before it goes into the chat. A scenario without a
 * subject slot shows its finished text; one with a slot lets the user choose a person and previews
 * the sentence with that name. The form turns the choice into a send plan, and the outer component
 * closes the layer, sends the text, and records the events and the day's use after success.
 * Selection lives in the form, which is keyed by scenario, so another question starts with its own
 * default.
 */
import { useState } from 'react'
import { notifier } from '@/platform/notifier.ts'
import type { Scenario } from '@/shared/chat/parseScenarioList.ts'
import { clock } from '@/shared/clock.ts'
import { localDayKey } from '@/shared/dateTexts.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { viewportWidth } from '@/ui/viewportWidth.ts'
import type { ChatLayerProps } from '../sheets/ChatLayerProps.ts'
import { SheetCloseButton } from '../sheets/SheetCloseButton.tsx'
import { saveScenarioDwellOff } from './dwellOff.ts'
import { SubjectChip } from './SubjectChip.tsx'
import { postScenarioEvent } from './scenarioEvents.ts'
import {
  buildSubjectOptions,
  defaultSubjectKey,
  hasSubjectSlot,
  isMinorBlocked,
  type ScenarioSendPlan,
  type SubjectOption,
  scenarioFixedSendPlan,
  scenarioFixedText,
  scenarioSubjectSendPlan,
  splitScenarioTemplate,
  subjectOptionKey,
  subjectOptionRows,
} from './scenarioSubjects.ts'

/** Of the window's width, what the panel and its margins take. */
const SIDES_PX = 48
const MINOR_GATE_TEXT = '暂不支持未满14岁者参与合盘'

/** The question of a capsule before it is sent, and whom it is about. */
export default function ScenarioSheet({ layer, controller }: ChatLayerProps<'scenario'>) {
  // Undefined while the layer is closed. The sheet itself stays mounted then and is told through
  // `visible`.
  const scenario = layer?.scenario

  // For leaving without sending. Just questions without a subject slot report a cancel; closing
  // the person picker isn't counted.
  function close() {
    if (scenario && !hasSubjectSlot(scenario)) {
      postScenarioEvent({ type: 'confirm_cancel', scenarioId: scenario.scenarioId })
    }
    controller.messageActions.closeLayer()
  }

  // Closes the layer directly and not through `close`, which would count a sent question as
  // cancelled.
  async function send({ scenarioId, text, sendOpts, successEvents }: ScenarioSendPlan) {
    controller.messageActions.closeLayer()
    // A text that wasn't sent leaves no success events and keeps the capsule in its place for
    // today.
    if (!(await controller.sending.sendText(text, sendOpts))) return
    successEvents.forEach(postScenarioEvent)
    // The day is taken after sending, in local time, as the capsule row does when it looks up what
    // was used today. The two keys have to match.
    saveScenarioDwellOff(scenarioId, localDayKey(new Date(clock.now())))
  }

  return (
    <BottomSheet
      visible={layer !== null}
      onClose={close}
      testIdPrefix="chat.scenario"
      className="inset-x-8! rounded-20! bottom-[calc(68px+env(safe-area-inset-bottom,0px))]!"
    >
      {scenario && (
        <ScenarioForm
          key={scenario.scenarioId}
          scenario={scenario}
          onClose={close}
          onSend={plan => void send(plan)}
        />
      )}
    </BottomSheet>
  )
}

interface ScenarioFormProps {
  scenario: Scenario
  onClose: () => void
  onSend: (plan: ScenarioSendPlan) => void
}

function ScenarioForm({ scenario, onClose, onSend }: ScenarioFormProps) {
  // A fixed question needs no person, so it doesn't wait for the profile and its button is enabled
  // at once.
  const isFixed = !hasSubjectSlot(scenario)
  const { data: profile, isLoading } = useProfileMe(!isFixed)
  const options = buildSubjectOptions(scenario, profile?.self, profile?.contacts ?? [])
  // A key and not the option itself, because the options are built again on each drawing and as
  // the profile arrives. The initial value is read once per mount.
  const [selectedKey, setSelectedKey] = useState(defaultSubjectKey(scenario))
  // Found in the very array that is drawn below, which is what lets the chips compare `option ===
  // chosen`. A key without an option gives undefined.
  const selected = options.find(option => subjectOptionKey(option) === selectedKey)
  // The default may fall on someone the scenario doesn't admit; `choose` never sees that case, so
  // it is caught here and nobody counts as chosen.
  const chosen = selected && !isMinorBlocked(scenario, selected) ? selected : null
  // The user's own option can be selected before the profile is there. Sending waits for it, while
  // the preview may already use the option.
  const isKnown = chosen !== null && !(chosen.kind === 'self' && isLoading)

  // Blocked people stay clickable so that the tap can explain itself; the earlier selection
  // remains.
  function choose(option: SubjectOption) {
    if (isMinorBlocked(scenario, option)) notifier.toast(MINOR_GATE_TEXT)
    else setSelectedKey(subjectOptionKey(option))
  }

  // Nothing is sent for a question with a slot while nobody is chosen, even apart from the
  // disabled button.
  function confirm() {
    if (isFixed) onSend(scenarioFixedSendPlan(scenario))
    else if (chosen) onSend(scenarioSubjectSendPlan(scenario, chosen))
  }

  // Chips are broken into rows by the width left beside `SIDES_PX`: twice 8 from the sheet's
  // `inset-x-8` and twice 16 from `px-16` make 48. Changing those classes means changing the
  // constant.
  return (
    <div className="flex flex-col gap-12 px-16 pt-14 pb-16 font-chat">
      <div className="flex items-center justify-between">
        <h2 className="font-brush text-18 text-ink">{isFixed ? scenario.title : '问的是谁？'}</h2>
        <SheetCloseButton onClose={onClose} tid="chat.scenario.close" />
      </div>
      <div
        className="flex gap-8 rounded-12 bg-ink-warm-06 px-12 py-10 text-15 text-ink leading-[1.7]"
        {...testIdProps('chat.scenario.preview')}
      >
        <Icon name="send" size={16} color={chromeTones.accent} className="mt-4" />
        <p className="min-w-0 flex-1">
          {isFixed ? scenarioFixedText(scenario) : <Question scenario={scenario} about={chosen} />}
        </p>
      </div>
      {!isFixed && (
        <div className="-mx-16 flex flex-col gap-8 overflow-x-auto overscroll-x-contain px-16 py-2 [scrollbar-width:none]">
          {subjectOptionRows(options, viewportWidth() - SIDES_PX).map(row => (
            <div key={row.map(subjectOptionKey).join()} className="flex w-max gap-6">
              {row.map(option => (
                <SubjectChip
                  key={subjectOptionKey(option)}
                  option={option}
                  isSelected={option === chosen}
                  isBlocked={isMinorBlocked(scenario, option)}
                  onClick={() => choose(option)}
                />
              ))}
            </div>
          ))}
        </div>
      )}
      {options.some(option => isMinorBlocked(scenario, option)) && (
        <p className="text-12 text-ink-faint">{MINOR_GATE_TEXT}</p>
      )}
      <Button
        variant="primary"
        className="w-full"
        disabled={!isFixed && !isKnown}
        onClick={confirm}
        data-testid="chat.scenario.confirm"
      >
        就这么问
      </Button>
    </div>
  )
}

/**
 * Two full-width spaces. Ordinary ones would collapse in HTML and leave the underline hardly any
 * width.
 */
const BLANK = '\u3000\u3000'

/**
 * Puts the person between the segments, not after each: three segments get the person twice,
 * before the second and the third. A `fullText` replaces the whole assembly.
 */
function Question({ scenario, about }: { scenario: Scenario; about: SubjectOption | null }) {
  const { segments, name, showBlank, fullText } = splitScenarioTemplate(scenario, about)
  if (fullText !== null) return fullText
  const person = showBlank ? (
    <span className="border-ink-ghost border-b text-ink-ghost">{BLANK}</span>
  ) : (
    <span className="text-cinnabar">{name}</span>
  )
  return segments.map((segment, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one sentence keep their places
    <span key={index}>
      {index > 0 && person}
      {segment}
    </span>
  ))
}
