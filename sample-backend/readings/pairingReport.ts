import { formatBirthLine, HOUR_UNKNOWN_TEXT } from '@/shared/birth/birthText.ts'
import type { Subject } from '@/shared/Subject.ts'
import { type Pairing, pairing } from '../almanac/pairing.ts'

export const RELATIONS = ['romance', 'partner', 'friend'] as const
export const STAGES = ['before', 'during'] as const
export interface PairingAsk {
  relation: (typeof RELATIONS)[number]
  stage: (typeof STAGES)[number]
  first: Subject
  second: Subject
}

const STAR_LIMIT = 5
const clampStars = (value: number) => Math.max(1, Math.min(STAR_LIMIT, value))

const DAY_STEP_WORDS = [
  '两人日元同气，像照镜子',
  '他的日元得你相生，你更愿意付出',
  '你的日元克制对方，说话容易占上风',
  '对方的日元约束你，你会不自觉收着',
  '对方的日元生你，你在他身边容易松下来',
]

const AXES = {
  romance: ['心意相投', '说话投机', '彼此扶持', '过日子', '长久之势'],
  partner: ['志向相合', '分工默契', '互补长短', '钱财往来', '长久之势'],
  friend: ['性情相近', '说话投机', '患难相扶', '玩到一处', '长久之势'],
}

function axesOf({ facts, chips }: Pairing, relation: PairingAsk['relation']) {
  const stars = [
    3 + facts.stemHarmonies - (facts.isDayClash ? 1 : 0),
    [3, 4, 2, 2, 4][facts.dayStep] ?? 3,
    2 + (facts.bFeedsA ? 2 : 0) + (facts.aFeedsB ? 1 : 0),
    3 + facts.branchHarmonies - (facts.isDayClash ? 2 : 0),
    3 + (facts.isZodiacSixHarmony || facts.isZodiacThreeHarmony ? 1 : 0) - (facts.isYearClash ? 1 : 0),
  ].map(clampStars)
  const why = [
    chips.map(chip => chip.t),
    [DAY_STEP_WORDS[facts.dayStep] ?? ''],
    [facts.bFeedsA ? `对方盘中${facts.neededA}足，正补你` : `你所需的${facts.neededA}，对方不多`],
    [facts.isDayClash ? '日支相冲，生活习惯有碰撞' : '日支无冲，住得到一处'],
    [facts.isYearClash ? '年支相冲，两家人的看法要慢慢磨' : '年支安稳，根基不摇'],
  ]
  return AXES[relation].map((t, i) => {
    const low = (stars[i] ?? 3) <= 2
    return {
      t,
      stars: stars[i] ?? 3,
      why: why[i] ?? [],
      low,
      line: low
        ? '这一处天生不太顺，不是谁的错，是两种脾气碰在了一起。'
        : '这一处底子好，平日不必刻意经营，也别当作理所当然。',
      how: low ? '约一句暗号：谁先说「等一下」，另一个就停一停。' : '每隔一阵子，把「谢谢你」说出口一次。',
    }
  })
}

/** Without the hour where nobody knows it: the chart says so itself. */
const birthLine = (person: Subject) => formatBirthLine(person).replace(` ${HOUR_UNKNOWN_TEXT}`, '')

export function pairingReport({ relation, stage, first, second }: PairingAsk) {
  const found = pairing(first, second)
  const isDuring = stage === 'during'
  return {
    relation,
    stage,
    aName: first.label,
    bName: second.label,
    axes: axesOf(found, relation),
    trend: `你们这一对，像${found.facts.isDayClash ? '两股水流在河口相遇，声音大，水却更活' : '并排的两棵树，各自扎根，枝叶相接'}。合的地方不用多说，不合的地方正是你们彼此要教给对方的。`,
    remind: '宜：大事当面谈，小事随他去。忌：拿从前的事压今天的话。',
    bless: '愿你们走得慢一点，走得远一点。',
    stageNote: isDuring
      ? '已经在一起的人，最怕不问。今晚问一句「你今天累不累」。'
      : '还没走到一起，先看他待旁人如何，再看他待你如何。',
    zodA: found.zodA,
    zodB: found.zodB,
    genderA: first.gender,
    genderB: second.gender,
    charts: {
      a: { ...found.charts.a, birthLine: birthLine(first) },
      b: { ...found.charts.b, birthLine: birthLine(second) },
    },
  }
}

/** What the cast animation shows. */
export function pairingCast(ask: PairingAsk) {
  const found = pairing(ask.first, ask.second)
  return {
    aN: ask.first.label,
    bN: ask.second.label,
    A: found.charts.a,
    B: found.charts.b,
    zodA: found.zodA,
    zodB: found.zodB,
    axes: axesOf(found, ask.relation).map(({ t, stars }) => ({ t, stars })),
    pairs: found.pairs,
    castChips: found.chips,
    yong: { bBuA: found.facts.bFeedsA, aBuB: found.facts.aFeedsB },
  }
}
