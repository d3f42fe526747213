import {
  GUIDE_CLOSING_TEXT,
  GUIDE_GIFT_CARD_TEXT,
  GUIDE_GREETING_LINES,
  GUIDE_PAUSE_QUESTION,
  GUIDE_RESUME_TEXT,
  GUIDE_SKIP_CLOSING_TEXT,
} from '@/shared/chat/guideLines.ts'

/** Where the guided first chat waits for an answer. */
export type GuideStep = 'intro' | 'gift' | 'abort'

/** What follows an answer: the lines first, then the rest. */
export interface GuidePlan {
  /** The answer as a message of the user. */
  echoUser: string | null
  say: readonly string[]
  nextStep: GuideStep | null
  thenChips: readonly string[] | null
  action: 'none' | 'launchCeming' | 'closeAfterChat' | 'closeAfterSkill'
}

export const EMPTY_GUIDE_PLAN: GuidePlan = {
  echoUser: null,
  say: [],
  nextStep: null,
  thenChips: null,
  action: 'none',
}

const CONTINUE_CHIP = '继续'
const CHAT_CHIP = '随便聊聊'
const TRY_CHIP = '测一测'
const RESUME_CHIP = '继续测'

export const guideIntroPlan = (): GuidePlan => ({
  ...EMPTY_GUIDE_PLAN,
  say: GUIDE_GREETING_LINES,
  nextStep: 'intro',
  thenChips: [CONTINUE_CHIP],
})

/** The user has left the reading of their name. */
export const guideAbortPlan = (): GuidePlan => ({
  ...EMPTY_GUIDE_PLAN,
  say: [GUIDE_PAUSE_QUESTION],
  nextStep: 'abort',
  thenChips: [CHAT_CHIP, RESUME_CHIP],
})

/** The report about their name is there. */
export const guideCloseAfterSkillPlan = (): GuidePlan => ({
  ...EMPTY_GUIDE_PLAN,
  say: [GUIDE_CLOSING_TEXT],
  action: 'closeAfterSkill',
})

const JUST_CHAT: GuidePlan = {
  ...EMPTY_GUIDE_PLAN,
  echoUser: CHAT_CHIP,
  say: [GUIDE_SKIP_CLOSING_TEXT],
  action: 'closeAfterChat',
}

const ANSWERS: Record<GuideStep, Readonly<Record<string, GuidePlan>>> = {
  intro: {
    [CONTINUE_CHIP]: {
      ...EMPTY_GUIDE_PLAN,
      say: [GUIDE_GIFT_CARD_TEXT],
      nextStep: 'gift',
      thenChips: [CHAT_CHIP, TRY_CHIP],
    },
  },
  gift: {
    [TRY_CHIP]: { ...EMPTY_GUIDE_PLAN, action: 'launchCeming' },
    [CHAT_CHIP]: JUST_CHAT,
  },
  abort: {
    [RESUME_CHIP]: {
      ...EMPTY_GUIDE_PLAN,
      echoUser: RESUME_CHIP,
      say: [GUIDE_RESUME_TEXT],
      action: 'launchCeming',
    },
    [CHAT_CHIP]: JUST_CHAT,
  },
}

/** An answer that the step doesn't offer changes nothing. */
export const nextGuideStep = (step: GuideStep, chip: string): GuidePlan =>
  ANSWERS[step][chip] ?? EMPTY_GUIDE_PLAN
