/*
 * Turns the comparison of two people into the text of a pairing report and into the smaller data
 * set for the cast animation. Both exported functions get their facts from pairing and pass them
 * to axesOf, which scores five angles and picks the words for them. The tables and the arrays
 * inside axesOf are joined by position alone, so an angle that is added or moved has to change in
 * all of them together. The order of the two people matters: the first is side a and is addressed
 * as 你 in the reasons, the second is side b.
 */
import { formatBirthLine, HOUR_UNKNOWN_TEXT } from '@/shared/birth/birthText.ts'
import type { HepanRelation, HepanStage } from '@/shared/hepanRelations.ts'
import type { Subject } from '@/shared/Subject.ts'
import { type Pairing, pairing } from '../almanac/pairing.ts'

export interface PairingAsk {
  relation: HepanRelation
  stage: HepanStage
  first: Subject
  second: Subject
}

const STAR_LIMIT = 5
/**
 * Bonuses and penalties are added without a limit, so the sum is cut to 1 to 5 afterwards: a base
 * of 3 with three harmonies would be 6 and becomes 5.
 */
const clampStars = (value: number) => Math.max(1, Math.min(STAR_LIMIT, value))

/**
 * Indexed by facts.dayStep from 0 to 4, in the same order as the row of star values in axesOf.
 */
const DAY_STEP_WORDS = [
  '两人日元同气，像照镜子',
  '他的日元得你相生，你更愿意付出',
  '你的日元克制对方，说话容易占上风',
  '对方的日元约束你，你会不自觉收着',
  '对方的日元生你，你在他身边容易松下来',
]

/**
 * The titles differ by relation, but scores, reasons and advice are chosen by index, so a title
 * must suit the angle at its position.
 */
const AXES = {
  romance: ['心意相投', '说话投机', '彼此扶持', '过日子', '长久之势'],
  partner: ['志向相合', '分工默契', '互补长短', '钱财往来', '长久之势'],
  friend: ['性情相近', '说话投机', '患难相扶', '玩到一处', '长久之势'],
}

/** What an angle means where it is strong and where it is weak, with the advice for it. */
const AXIS_WORDS = [
  {
    strong: [
      '气息相近，不必多说也知道对方在想什么，沉默的时候也不尴尬。',
      '每隔一阵子，把「谢谢你」说出口一次。',
    ],
    weak: [
      '看重的东西不大一样，初见时的新鲜劲过去以后，要靠了解来补。',
      '一个月里留一个晚上，只问对方最近在意什么。',
    ],
  },
  {
    strong: [
      '一个起头，另一个就接得住；有分歧也多半停在事情上，不伤人。',
      '聊得正好的时候，顺手把正事也定下来。',
    ],
    weak: [
      '话都是好意，出口却容易变硬，先听进去的往往是语气。',
      '约一句暗号：谁先说「等一下」，另一个就停一停。',
    ],
  },
  {
    strong: [
      '一方低下去的时候，另一方正好有余力，轮着撑，谁也不会太累。',
      '帮忙之前先问一句「你要我出主意，还是只想我听着」。',
    ],
    weak: ['给的未必是对方缺的，用了力气，却常常落不到实处。', '想要什么直接讲明白，别让对方猜。'],
  },
  {
    strong: [
      '起居和节奏合得上，小事上不必迁就，处得越久越自在。',
      '固定留一件两个人都喜欢的小事，忙的时候也不取消。',
    ],
    weak: ['一个求快，一个求稳，碰在一起容易互相嫌。', '各管一摊，管的人说了算，另一个只提醒一次。'],
  },
  {
    strong: [
      '根基安稳，经得起几年不见的考验，越往后越显出好处。',
      '大的打算早一点说，给彼此留出准备的时间。',
    ],
    weak: [
      '眼前合得来，长远的打算却还没有对上，拖久了会生疑。',
      '半年坐下来谈一次以后，只谈一件事，谈出结果为止。',
    ],
  },
] as const

function axesOf({ facts, chips }: Pairing, relation: PairingAsk['relation']) {
  // With one stem harmony and a day clash the first angle is 3 + 1 - 1 = 3, while the fourth, with
  // no branch harmony, is 3 - 2 = 1. The third starts at 2, so it stays weak unless one side feeds
  // the other.
  const stars = [
    3 + facts.stemHarmonies - (facts.isDayClash ? 1 : 0),
    [3, 4, 2, 2, 4][facts.dayStep] ?? 3,
    2 + (facts.bFeedsA ? 2 : 0) + (facts.aFeedsB ? 1 : 0),
    3 + facts.branchHarmonies - (facts.isDayClash ? 2 : 0),
    3 + (facts.isZodiacSixHarmony || facts.isZodiacThreeHarmony ? 1 : 0) - (facts.isYearClash ? 1 : 0),
  ].map(clampStars)
  // Same order as the stars. The first list is as long as the chips and may be empty; the others
  // hold one sentence each.
  const why = [
    chips.map(chip => chip.t),
    [DAY_STEP_WORDS[facts.dayStep] ?? ''],
    [facts.bFeedsA ? `对方盘中${facts.neededA}足，正补你` : `你所需的${facts.neededA}，对方不多`],
    [facts.isDayClash ? '日支相冲，生活习惯有碰撞' : '日支无冲，住得到一处'],
    [facts.isYearClash ? '年支相冲，两家人的看法要慢慢磨' : '年支安稳，根基不摇'],
  ]
  return AXES[relation].map((t, i) => {
    // Two stars or fewer take the weak words, three or more the strong ones.
    const low = (stars[i] ?? 3) <= 2
    const [line = '', how = ''] = AXIS_WORDS[i]?.[low ? 'weak' : 'strong'] ?? []
    return {
      t,
      stars: stars[i] ?? 3,
      why: why[i] ?? [],
      low,
      line,
      how,
    }
  })
}

/** Without the hour where nobody knows it: the chart says so itself. */
const birthLine = (person: Subject) => formatBirthLine(person).replace(` ${HOUR_UNKNOWN_TEXT}`, '')

export function pairingReport({ relation, stage, first, second }: PairingAsk) {
  const found = pairing(first, second)
  // The stage changes only the closing note; scores and the other texts do not depend on it.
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
  // Scores come from the same axesOf as the report, so the animation cannot drift from it through
  // a rule changed in one place.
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
