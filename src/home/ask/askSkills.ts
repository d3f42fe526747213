import type { LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import type { IconName } from '@/ui/icons/iconName.ts'

interface AskSkill {
  /** Names its ritual to the chat. */
  intent: LaunchMode
  icon: IconName
  centerName: string
  desc: string
  /** Whom it can be about: anyone, only the user, or the user and somebody else. */
  asksAbout: 'anyone' | 'me' | 'pair'
  examples: { self: readonly string[]; other?: readonly string[] }
}

/** The wheel's skills, clockwise. */
export const ASK_SKILLS: readonly [AskSkill, ...AskSkill[]] = [
  {
    intent: 'bazi',
    icon: 'bazi',
    centerName: '生辰报告',
    desc: '以生辰四柱，读懂性格底色与人生节奏。',
    asksAbout: 'anyone',
    examples: {
      self: ['我下半年的事业发展如何？', '近两年适合跳槽吗？'],
      other: ['TA 是个什么性情的人？', 'TA 今年状态如何？'],
    },
  },
  {
    intent: 'gua',
    icon: 'zhanbu',
    centerName: '栖岩解象',
    desc: '为一件具体的事，理清利弊、看清走向。',
    asksAbout: 'me',
    examples: { self: ['这次面试能成吗？', '这个决定该不该做？'] },
  },
  {
    intent: 'ceming',
    icon: 'ceming',
    centerName: '解名',
    desc: '拆解名字的音、形、义，看它与人的契合。',
    asksAbout: 'anyone',
    examples: { self: ['我的名字配我的生辰吗？', '要不要改个名？'], other: ['TA 的名字说明什么？'] },
  },
  {
    intent: 'hepan',
    icon: 'hepan',
    centerName: '合盘',
    desc: '看两个人的契合程度与相处之道。',
    asksAbout: 'pair',
    examples: { self: ['我们有多合得来？', '我们适合结婚吗？'] },
  },
  {
    intent: 'zeshi',
    icon: 'zeshi',
    centerName: '择时',
    desc: '为一件大事，挑一个合适的时间。',
    asksAbout: 'me',
    examples: { self: ['搬家选哪天好？', '签约选哪天合适？'] },
  },
]

export const askSkill = (index: number): AskSkill => ASK_SKILLS[index] ?? ASK_SKILLS[0]
