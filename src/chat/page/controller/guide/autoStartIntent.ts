import {
  type RitualSendOptions,
  ritualLaunchFromMode,
  ritualSendOptions,
} from '@/chat/engine/launch/skillLaunch.ts'
import { zeshiRefusalFor } from '@/shared/zeshi/zeshiRefusals.ts'
import { EVENT_TEXT_MAX_LENGTH, ZESHI_WINDOWS } from '@/shared/zeshi/zeshiRequest.ts'

/** What an address asks the chat to say for the user, as soon as it opens. */
export interface AutoStartIntent {
  /** Two addresses with the same key ask for the same. */
  key: string
  prompt: string
  sendOpts: RitualSendOptions
}

const ZESHI_INTENTS: readonly string[] = ['zeshi', 'zeshi.start', '择时']

/** `subjectLabel`: how the user calls the person that the address names. */
export function resolveAutoStartIntent(
  query: Readonly<Record<string, string | undefined>>,
  subjectLabel?: string,
): AutoStartIntent | null {
  const given = (name: string) => query[name]?.trim() ?? ''
  const subjectId = given('subjectId')
  const intent = (given('intent') || given('autoStart')).toLowerCase()
  if (ZESHI_INTENTS.includes(intent)) {
    const [event, days] = [given('zeshiEvent'), given('zeshiWindowDays')]
    return {
      key: `zeshi:${event}:${days}`,
      prompt: isZeshiRequest(event, days) ? zeshiPrompt(event, days) : NO_EVENT_PROMPT,
      sendOpts: ritualSendOptions('zeshi', subjectId),
    }
  }
  const launch = ritualLaunchFromMode(intent)
  if (!launch) return null
  const { key, mode, prompt } = launch
  return {
    key,
    prompt: (subjectLabel && promptFor(subjectLabel)[mode]) || prompt,
    sendOpts: ritualSendOptions(mode, subjectId),
  }
}

const promptFor = (label: string): Partial<Record<string, string>> => ({
  bazi: `我想给${label}排个八字。`,
  ceming: `我想给${label}测个名字。`,
})

const NO_EVENT_PROMPT = '我想挑个好日子。'

/** Anybody can write a link, and it speaks for the user: it says no more than the ritual's own form lets them say. */
const isZeshiRequest = (event: string, days: string) =>
  event !== '' &&
  !/\p{Cc}|\p{Zl}|\p{Zp}/u.test(event) &&
  [...event].length <= EVENT_TEXT_MAX_LENGTH &&
  zeshiRefusalFor(event) === null &&
  (days === '' || ZESHI_WINDOWS.some(window => `${window}` === days))

function zeshiPrompt(event: string, days: string): string {
  return `我想为${event}挑个好日子${days && `，时间窗看${days}天`}。`
}
