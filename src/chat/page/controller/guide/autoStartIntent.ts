import {
  type RitualSendOptions,
  ritualLaunchFromMode,
  ritualSendOptions,
} from '@/chat/engine/launch/skillLaunch.ts'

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
      prompt: zeshiPrompt(event, days),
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

function zeshiPrompt(event: string, days: string): string {
  if (!event) return '我想挑个好日子。'
  return `我想为${event}挑个好日子${days && `，时间窗看${days}天`}。`
}
