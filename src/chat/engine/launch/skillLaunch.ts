import { type ReportNames, type ReportType, reportTable } from '@/shared/reports/reportTypes.ts'

export type LaunchMode = ReportNames['launchMode']

/** What the user says when they start a ritual. */
export const LAUNCH_PROMPTS: Readonly<Record<LaunchMode, string>> = {
  bazi: '我想排个八字。',
  gua: '我想起一卦。',
  ceming: '我想测个名字。',
  hepan: '我想做八字合盘。',
  zeshi: '我想挑个好日子。',
  guanxiang: '我想看看面相手相。',
}

/** Null: the chat can't start that kind of report from its card. Faces and palms begin with the camera. */
export const REPORT_TYPE_LAUNCH_MODE: Readonly<Record<ReportType, LaunchMode | null>> = Object.freeze({
  ...reportTable(({ launchMode }, type) => [type, launchMode]),
  guanxiang: null,
})

export interface SubjectRef {
  subjectId: string
}

function subjectRefOf(subjectId: string | undefined): { subjectRef?: SubjectRef } {
  const id = subjectId?.trim()
  return id ? { subjectRef: { subjectId: id } } : {}
}

interface SkillLaunchMessage {
  text: string
  subjectRef?: SubjectRef
  subjectIsNew?: true
}

export function buildSkillLaunchMessage({
  mode,
  subjectId,
  isNew,
}: {
  mode: LaunchMode
  subjectId?: string
  isNew?: boolean
}): SkillLaunchMessage {
  const subject = subjectRefOf(subjectId)
  return {
    text: LAUNCH_PROMPTS[mode],
    ...subject,
    ...(subject.subjectRef && isNew && { subjectIsNew: true }),
  }
}

export interface RitualLaunch {
  key: string
  prompt: string
  mode: LaunchMode
}

/** The ritual that an address asks for. */
export function ritualLaunchFromMode(value: string): RitualLaunch | null {
  const mode = value.trim().toLowerCase()
  return isLaunchMode(mode) ? { key: `ritual:${mode}`, prompt: LAUNCH_PROMPTS[mode], mode } : null
}

const isLaunchMode = (mode: string): mode is LaunchMode => Object.hasOwn(LAUNCH_PROMPTS, mode)

export interface RitualSendOptions {
  subjectRef?: SubjectRef
  ritualLaunchMode?: LaunchMode
  followUpQuestion?: string
}

export function ritualSendOptions(mode: LaunchMode, subjectId?: string): RitualSendOptions {
  return { ...subjectRefOf(subjectId), ritualLaunchMode: mode }
}

/** Names a text for the composer that is the question for the ritual about to start. */
export const ASK_QUESTION_ID = 'ask-question'

/** Whether a ritual answers a question of its own afterwards; the others take it with the launch. */
const FOLLOW_UP_MODES: Readonly<Record<LaunchMode, boolean>> = {
  bazi: true,
  gua: false,
  ceming: true,
  hepan: true,
  zeshi: false,
  guanxiang: false,
}

export function mergeLaunchPrompt<Options extends RitualSendOptions>({
  prompt,
  sendOpts,
  askQuestion,
}: {
  prompt: string
  sendOpts?: Options
  askQuestion?: string
}): { launchPrompt: string; launchSendOpts?: Options } {
  if (!askQuestion) return { launchPrompt: prompt, launchSendOpts: sendOpts }
  if (sendOpts?.ritualLaunchMode && FOLLOW_UP_MODES[sendOpts.ritualLaunchMode]) {
    return { launchPrompt: askQuestion, launchSendOpts: { ...sendOpts, followUpQuestion: askQuestion } }
  }
  return { launchPrompt: prompt + askQuestion, launchSendOpts: sendOpts }
}

/** Graceful: say why it can't be launched here. */
export function launchDecision({ allowed, hasContext }: { allowed: boolean; hasContext: boolean }) {
  if (!allowed) return 'graceful'
  return hasContext ? 'navigate' : 'noop'
}
