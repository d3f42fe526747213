import type { ComponentType } from 'react'
import type { RitualSkill } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { SystemBarTheme } from '@/platform/systemBars.ts'
import type { RitualProps } from './RitualProps.ts'

export interface RitualRoom {
  bars: SystemBarTheme
  /** The light in the room: the colour of its middle, and of its edges. */
  glow: readonly [string, string]
  /** Of the room, its content and the way out. */
  testIds: readonly [room: string, content: string, exit: string]
  /** The colours of the way out, where the ritual has its own. */
  exitClassName?: string
  /** The ritual's screens. */
  load: () => Promise<{ default: ComponentType<RitualProps> }>
}

const WARM_DARK = ['#322d26', '#18140f'] as const

/** What the screen becomes while a ritual goes on. */
export const RITUAL_ROOMS: Readonly<Record<RitualSkill, RitualRoom>> = {
  'skill.bazi': {
    bars: 'ritual',
    glow: WARM_DARK,
    testIds: ['chat.ritual.fullscreen', 'chat.ritual.shell-content', 'chat.liuyao.exit'],
    load: () => import('../bazi/BaziRitual.tsx'),
  },
  'skill.liuyao': {
    bars: 'ritual',
    glow: WARM_DARK,
    testIds: ['chat.ritual.fullscreen', 'chat.ritual.shell-content', 'chat.liuyao.exit'],
    load: () => import('../liuyao/LiuyaoRitual.tsx'),
  },
  'skill.ceming': {
    bars: 'ritual-bright',
    glow: ['#36312b', '#1c1916'],
    testIds: ['ceming.fullscreen', 'ceming.shell-content', 'ceming.exit'],
    load: () => import('../ceming/CemingRitual.tsx'),
  },
  'skill.hepan': {
    bars: 'ritual-hepan',
    glow: ['#2b2823', '#16130f'],
    testIds: ['hepan.fullscreen', 'hepan.shell-content', 'hepan.exit'],
    load: () => import('../hepan/HepanRitual.tsx'),
  },
  'skill.zeshi': {
    bars: 'ritual-bright',
    glow: ['#36312b', '#1c1916'],
    testIds: ['zeshi.fullscreen', 'zeshi.shell-content', 'zeshi.exit'],
    load: () => import('../zeshi/ZeshiRitual.tsx'),
  },
  'skill.guanxiang': {
    bars: 'ritual',
    glow: WARM_DARK,
    testIds: ['guanxiang.fullscreen', 'guanxiang.shell-content', 'guanxiang.exit'],
    exitClassName: 'border-[rgba(216,202,168,.28)] bg-[rgba(28,24,20,.5)] text-[rgba(235,228,214,.9)]',
    load: () => import('../guanxiang/GuanxiangRitual.tsx'),
  },
}
