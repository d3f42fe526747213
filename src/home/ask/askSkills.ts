import type { LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import { REPORT_NAMES, type ReportType, rowsByType } from '@/shared/reports/reportTypes.ts'
import type { IconName } from '@/ui/icons/iconName.ts'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'

interface SkillTexts {
  desc: string
  /** Whom it can be about: anyone, only the user, or the user and somebody else. */
  asksAbout: 'anyone' | 'me' | 'pair'
  examples: { self: readonly string[]; other?: readonly string[] }
}

interface AskSkill extends SkillTexts {
  /** Names its ritual to the chat. */
  intent: LaunchMode
  icon: IconName
  centerName: string
}

/** Clockwise. A face or palm reading isn't on the wheel: it begins with photos, not with a question. */
const WHEEL: Readonly<Record<Exclude<ReportType, 'guanxiang'>, SkillTexts>> = {
  bazi: {
    desc: '以生辰四柱，读懂性格底色与人生节奏。',
    asksAbout: 'anyone',
    examples: {
      self: ['我下半年的事业发展如何？', '近两年适合跳槽吗？'],
      other: ['TA 是个什么性情的人？', 'TA 今年状态如何？'],
    },
  },
  liuyao: {
    desc: '为一件具体的事，理清利弊、看清走向。',
    asksAbout: 'me',
    examples: { self: ['这次面试能成吗？', '这个决定该不该做？'] },
  },
  ceming: {
    desc: '拆解名字的音、形、义，看它与人的契合。',
    asksAbout: 'anyone',
    examples: { self: ['我的名字配我的生辰吗？', '要不要改个名？'], other: ['TA 的名字说明什么？'] },
  },
  hepan: {
    desc: '看两个人的契合程度与相处之道。',
    asksAbout: 'pair',
    examples: { self: ['我们有多合得来？', '我们适合结婚吗？'] },
  },
  zeshi: {
    desc: '为一件大事，挑一个合适的时间。',
    asksAbout: 'me',
    examples: { self: ['搬家选哪天好？', '签约选哪天合适？'] },
  },
}

export const ASK_SKILLS = rowsByType(WHEEL).map(([type, texts]): AskSkill => {
  const { launchMode, service } = REPORT_NAMES[type]
  return { intent: launchMode, icon: REPORT_TYPE_ICON[type], centerName: service, ...texts }
}) as [AskSkill, ...AskSkill[]]

export const askSkill = (index: number): AskSkill => ASK_SKILLS[index] ?? ASK_SKILLS[0]
