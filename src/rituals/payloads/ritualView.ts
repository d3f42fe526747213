/*
 * Maps a ritual snapshot to one view model, a union told apart by kind, which a screen can draw
 * without knowing the raw payload. The state of the run is settled first; only an interactive step
 * goes on to a switch over its id. There the step parsers read the payload, while helpers of the
 * chat engine read what was collected before. A step that yields nothing becomes the loading view,
 * so the result is never null.
 */
import type { DiceMetric } from '@/chat/engine/ritual/liuyaoRitual.ts'
import type { RitualSkill, RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import {
  capturedQuestion,
  type EntryPhase,
  entryCeremonyOf,
  type InvalidState,
  invalidStateOf,
  pickedSubjectFromCollected,
  resumeLinesOf,
  subjectDisplayName,
  type TossedLine,
} from '@/chat/engine/ritual/ritualCollected.ts'
import type { PlainObject } from '@/shared/values.ts'
import type { RitualCandidate } from './ritualCandidates.ts'
import {
  type BirthConfirmRequest,
  type BirthFormRequest,
  parseCollectBirthPayload,
  parseConfirmBirthPayload,
  parseSubjectPickerPayload,
} from './ritualStepPayloads.ts'

/**
 * The optional fields are missing, not undefined, when there is nothing to show.
 */
interface QuestionView {
  kind: 'question'
  subjectName?: string
  leadIn?: string
  priorQuestion?: string
  prefill?: string
}

interface ShakeView {
  kind: 'shake'
  questionSummary?: string
  /**
   * Tosses already made in an interrupted throw, from which the screen goes on.
   */
  resumeLines: TossedLine[]
  invalidState: InvalidState
}

type StepView =
  | { kind: 'subject-picker'; candidates: RitualCandidate[] }
  | ({ kind: 'birth-form' } & BirthFormRequest)
  | ({ kind: 'birth-confirm'; autoConfirm: false } & BirthConfirmRequest)
  | { kind: 'entry-ceremony'; phase: EntryPhase; question?: string }
  | QuestionView
  | ShakeView
  | { kind: 'report'; metric: DiceMetric }

/** The screen that a snapshot asks for. */
export type RitualViewModel = { skillId: RitualSkill } & (
  | { kind: 'aborted' | 'done'; runId: string }
  | { kind: 'computing'; stepId: string }
  | { kind: 'loading'; cursor: string }
  | StepView
)

/**
 * The order matters: an aborted run is reported as such even if its current step is complete. Once
 * complete and compute are ruled out, the current step is an interactive one, whose id and payload
 * can be read.
 */
export function ritualView(snapshot: RitualSnapshot): RitualViewModel {
  const { skillId, runId, status, cursor, current } = snapshot
  if (status === 'aborted') return { kind: 'aborted', skillId, runId }
  if (status === 'completed' || current.kind === 'complete') return { kind: 'done', skillId, runId }
  if (current.kind === 'compute') return { kind: 'computing', skillId, stepId: current.stepId }
  const view = stepView(snapshot, current.stepId, current.payload)
  // The loading view names the cursor of the snapshot, as no view could be made of the step
  // itself.
  return view ? { skillId, ...view } : { kind: 'loading', skillId, cursor }
}

/** Nothing for a step that can't be drawn (yet). */
function stepView(
  { skillId, collected }: RitualSnapshot,
  stepId: string,
  payload: PlainObject,
): StepView | null {
  const isLiuyao = skillId === 'skill.liuyao'
  switch (stepId) {
    case 'pick_subject': {
      const picker = parseSubjectPickerPayload(payload)
      // A null from the parser is passed on by && and ends as the loading view; the form below
      // works the same way.
      return picker && { kind: 'subject-picker', ...picker }
    }
    case 'collect_birth': {
      const form = parseCollectBirthPayload(payload)
      return form && { kind: 'birth-form', ...form }
    }
    case 'confirm_birth': {
      // The hexagram ritual has no such step here, so its payload isn't even parsed.
      const request = isLiuyao ? null : parseConfirmBirthPayload(payload)
      return request && { kind: 'birth-confirm', autoConfirm: false, ...request }
    }
    case 'capture_question': {
      // The ceremony needs both the right skill and an entry phase found in the collected answers;
      // otherwise the question is asked directly.
      const ceremony = isLiuyao ? entryCeremonyOf(collected) : null
      return ceremony ? { kind: 'entry-ceremony', ...ceremony } : questionView(collected, payload)
    }
    case 'shake':
      return shakeView(collected, payload)
    // The two report steps need nothing from the payload and differ only in the metric.
    case 'report_shi':
      return { kind: 'report', metric: 'shi' }
    case 'report_dong':
      return { kind: 'report', metric: 'dong' }
    // An unknown step id isn't an error: the user sees the loading view.
    default:
      return null
  }
}

/**
 * The name comes from the earlier pick, not from the payload. An empty leadIn or priorQuestion is
 * kept, since only its type is tested, but an empty prefill is left out.
 */
function questionView(collected: PlainObject, { leadIn, priorQuestion, prefill }: PlainObject): QuestionView {
  const { subjectLabel, isSelf } = pickedSubjectFromCollected(collected)
  const subjectName = subjectDisplayName(subjectLabel, isSelf)
  return {
    kind: 'question',
    ...(subjectName && { subjectName }),
    ...(typeof leadIn === 'string' && { leadIn }),
    ...(typeof priorQuestion === 'string' && { priorQuestion }),
    ...(typeof prefill === 'string' && prefill && { prefill }),
  }
}

function shakeView(collected: PlainObject, payload: PlainObject): ShakeView {
  const given = payload.questionSummary
  // A text in the payload wins over the captured question, even an empty one; the summary is then
  // omitted rather than replaced.
  const questionSummary = typeof given === 'string' ? given : capturedQuestion(collected)
  return {
    kind: 'shake',
    ...(questionSummary && { questionSummary }),
    resumeLines: resumeLinesOf(collected),
    invalidState: invalidStateOf(collected),
  }
}
