/*
 * Picks up to three days for a matter by judging every day in a window. A day's branch set against
 * the month's gives its officer, and the officer's place in the matter's list gives a base rank.
 * The person's birth-year animal can raise that rank or rule the day out. The judged days then
 * feed the recommendations, the scan, the days to avoid and the month notes, while a wished day
 * goes through the same judging on its own.
 */
import { EARTHLY_BRANCHES } from '@/shared/charts/chartSymbols.ts'
import { dateOfUtcDayNumber, utcDayNumber } from '@/shared/lunar/lunarDates.ts'
import type { Subject } from '@/shared/Subject.ts'
import { birthMoment, dayPair, fourPillars, lunarMonthDayText } from './fourPillars.ts'
import { branchOf, mod, pairText, ZODIAC } from './stems.ts'

interface LifeEvent {
  key: string
  /**
   * Decides how fine the advice is: 'hour' lists good hours, 'half' names morning or afternoon,
   * and 'day' gives neither.
   */
  gran: 'day' | 'half' | 'hour'
  /** The almanac's own word for it. */
  word: string
  /** Which of the twelve day officers suit it, best first. */
  officers: string
  isMarital?: true
}

/**
 * The key must equal the requested event exactly. Each officers string is read by position, so
 * reordering its characters changes the ranking.
 */
export const LIFE_EVENTS: readonly LifeEvent[] = [
  { key: '结婚', gran: 'hour', word: '嫁娶', officers: '成开定', isMarital: true },
  { key: '订婚', gran: 'hour', word: '纳采', officers: '成定开', isMarital: true },
  { key: '领证', gran: 'half', word: '会亲友', officers: '成开定', isMarital: true },
  { key: '搬家', gran: 'hour', word: '移徙', officers: '成开满' },
  { key: '开业', gran: 'hour', word: '开市', officers: '开成满' },
  { key: '签约交易', gran: 'half', word: '立券交易', officers: '成定收' },
  { key: '装修动土', gran: 'hour', word: '修造动土', officers: '定成开' },
  { key: '提车', gran: 'half', word: '纳财', officers: '成开收' },
  { key: '出行', gran: 'day', word: '出行', officers: '开成除' },
  { key: '办酒席', gran: 'day', word: '会亲友', officers: '成满开' },
]

/**
 * Indexed by the distance from the month's branch to the day's, so the order is fixed: 建 is 0, 破
 * is 6 and 闭 is 11.
 */
const OFFICERS = [...'建除满平定执破危成收开闭']
const OFFICER_NOTES: Record<string, string> = {
  建: '建日气初起，宜谋不宜成',
  除: '除日去旧，利清扫',
  满: '满日丰盈，利聚不利散',
  平: '平日无奇，寻常事可做',
  定: '定日安稳，利长久之约',
  执: '执日守成，不宜迁动',
  破: '破日月破，大事勿用',
  危: '危日临高，宜守谨慎',
  成: '成日万物成就，百事可为',
  收: '收日纳藏，利收不利开',
  开: '开日通达，利开端',
  闭: '闭日收藏，不利开始',
}
/**
 * In the order they rule successive double hours; goodHours works out where the round starts.
 */
const HOUR_GODS = '青龙 明堂 天刑 朱雀 金匮 天德 白虎 玉堂 天牢 玄武 司命 勾陈'.split(' ')
const GOOD_GODS = ['青龙', '明堂', '金匮', '天德', '玉堂', '司命']
/** Day hours only: nobody moves house at midnight. */
const DAY_HOURS = [4, 5, 6, 7, 8, 9]
/** For a bride of this animal, the two lunar months that favour her most. */
const GREAT_MONTHS = ['六、腊', '五、冬', '二、八', '正、七', '四、十', '三、九']

/** The best officer on a day that agrees with the person. */
const BEST_RANK = 5

/** When the user would like it to be; the date as 2026-01-01. */
interface WishedTime {
  date: string
  hourZhi?: string
  half?: 'am' | 'pm'
}

const two = (value: number) => String(value).padStart(2, '0')

export interface GoodDaysRequest {
  event: string
  /** As 2026-01-01. */
  from: string
  /**
   * Counts the first day too: 30 days from 10 March end on 8 April.
   */
  days: number
  /**
   * Without a person no day can clash or harmonise, so the highest possible rank is 3 instead of
   * 5.
   */
  subject: Subject | null
  wish?: WishedTime
  /** Takes only days of the highest grade; a short stretch may have none. */
  isStrict?: boolean
}

/**
 * Whole day numbers let the window cross months and years by plain addition; dateText turns them
 * back.
 */
const dayNumber = (date: string) => {
  const [y = 0, m = 1, d = 1] = date.split('-').map(Number)
  return utcDayNumber(y, m, d)
}
const dateText = (day: number) => {
  const { y, m, d } = dateOfUtcDayNumber(day)
  return `${y}-${two(m)}-${two(d)}`
}

export type GoodDays = ReturnType<typeof goodDays>

/** The best days for one matter within a window, with the working that led to them. */
export function goodDays({ event, from, days, subject, wish, isStrict }: GoodDaysRequest) {
  const known = LIFE_EVENTS.find(one => one.key === event)
  // An unlisted event gets general officers and day-level advice. It has no isMarital key, which
  // the `in` test below relies on.
  const matter = known ?? { key: event, gran: 'day' as const, word: '诸事', officers: '成开定' }
  // Taken from the year pillar, so for births in January or February the animal changes at 立春, not
  // at New Year.
  const animal = subject ? branchOf(fourPillars(birthMoment(subject)).year) : null
  const first = dayNumber(from)
  // In strict mode a lower-ranked day is only marked as not taken. It stays in the list with its
  // note, so the scan and the days to avoid still cover it. The wished day passes through here as
  // well.
  const look = (day: number) => {
    const judged = judge(day, matter, animal)
    return isStrict && judged.rank < BEST_RANK ? { ...judged, isTaken: false } : judged
  }

  const looked = Array.from({ length: days }, (_, i) => look(first + i))
  const taken = looked.filter(day => day.isTaken)
  // Highest rank first, and the earlier day on a tie: ranks 3, 5, 5 give the two fives in date
  // order and then the 3. The result is therefore not in date order.
  const recs = taken.toSorted((a, b) => b.rank - a.rank || a.day - b.day).slice(0, 3)

  // Optional keys are spread in under a condition; spreading false or undefined adds nothing, so
  // the key is absent rather than empty.
  return {
    evKey: matter.key,
    evWord: matter.word,
    ...(!known && { generic: true, genericNote: '寻常办事' }),
    win: { from, to: dateText(first + days - 1), days },
    gran: matter.gran,
    hasBirth: subject !== null,
    sx: animal === null ? null : (ZODIAC[animal] ?? null),
    empty: recs.length === 0,
    ...(matter.gran === 'hour' && { strict: true }),
    ...('isMarital' in matter && animal !== null && { marital: true, dali: greatMonths(animal, looked) }),
    monthTaboo: monthTaboos(looked),
    scan: looked
      .slice(0, 12)
      .map(({ date, gz, note, isTaken }) => ({ date, gz, note, verdict: isTaken ? '取' : '放' })),
    recs: recs.map(day => recommendation(day, matter, subject !== null)),
    ...(wish && { cand: wishedDay(look(dayNumber(wish.date)), wish, matter) }),
    ...(recs.length === 0 && { outside: { line: '往后再放宽半个月，成日与开日便会接连出现。' } }),
    avoid: looked
      .filter(day => day.isAvoided)
      .slice(0, 3)
      .map(({ date, gz, note }) => ({ date, gz, line: note })),
  }
}

type JudgedDay = ReturnType<typeof judge>

function judge(day: number, matter: Pick<LifeEvent, 'officers'>, animal: number | null) {
  const { y, m, d } = dateOfUtcDayNumber(day)
  // The month is read at noon, so on the day a solar term begins, the sun's position at noon
  // decides which month the whole day belongs to.
  const moment = { year: y, month: m, day: d, hour: 12, minute: 0, isHourKnown: true }
  const monthBranch = branchOf(fourPillars(moment).month)
  const pair = dayPair(y, m, d)
  const branch = branchOf(pair)
  // Day branch 0 in month branch 3 gives mod(-3, 12) = 9, which is 收.
  const officer = OFFICERS[mod(branch - monthBranch, 12)] ?? ''
  // Opposite branches lie six apart, as 0 and 6 do. Both run from 0 to 11, so no wrapping is
  // needed.
  const isClash = animal !== null && Math.abs(branch - animal) === 6
  // Two ways to agree: the same remainder by 4, as with 2, 6 and 10, or a sum leaving 1 by 12, as
  // with 6 + 7 = 13. Neither can hold for branches six apart, so a day never both clashes and
  // harmonises.
  const isHarmony = animal !== null && (branch % 4 === animal % 4 || (branch + animal) % 12 === 1)
  const place = matter.officers.indexOf(officer)
  // The matter's first officer is worth 3, the second 2, the third 1, and harmony adds 2. A clash
  // leaves the rank as it is but keeps the day from being taken.
  return {
    day,
    date: dateText(day),
    gz: pairText(pair),
    lunar: lunarMonthDayText(y, m, d),
    branch,
    monthBranch,
    officer,
    isHarmony,
    isClash,
    note: isClash ? `日支冲属${ZODIAC[animal]}，再好也放` : (OFFICER_NOTES[officer] ?? ''),
    isTaken: place >= 0 && !isClash,
    isAvoided: isClash || officer === '破',
    rank: (place >= 0 ? 3 - place : 0) + (isHarmony ? 2 : 0),
  }
}

/**
 * Avoidance is tested first, so it wins over any rank. The top grade starts at 4, which needs
 * harmony together with the first or second officer.
 */
const levelOf = (day: JudgedDay) => {
  if (day.isAvoided) return '建议避开'
  if (!day.isTaken) return '平'
  return day.rank >= 4 ? '上吉' : '吉'
}

function goodHours(branch: number) {
  // Branches six apart share a start. For branch 0 the round begins at hour branch 8, so within
  // the day hours 6, 8 and 9 are good, and 6 is written as 11:00–13:00. Whatever the branch, at
  // least two day hours pass the filter.
  const start = mod(8 + (branch % 6) * 2, 12)
  return DAY_HOURS.map(hour => ({ hour, god: HOUR_GODS[mod(hour - start, 12)] ?? '' }))
    .filter(({ god }) => GOOD_GODS.includes(god))
    .map(({ hour, god }) => ({
      hourZhi: EARTHLY_BRANCHES[hour] ?? '',
      time: `${two(hour * 2 - 1)}:00–${two(hour * 2 + 1)}:00`,
      god,
    }))
}

/**
 * Goes by the earliest good hour. Hour branch 6, which begins at 11:00, already counts as
 * afternoon.
 */
const halfOf = (branch: number) =>
  EARTHLY_BRANCHES.indexOf(goodHours(branch)[0]?.hourZhi ?? '') < 6 ? '上午' : '下午'

/**
 * Expects a taken day: the line for a day without harmony says there is no clash, which holds
 * because clashing days are never taken.
 */
function recommendation(day: JudgedDay, matter: Pick<LifeEvent, 'gran' | 'word'>, hasBirth: boolean) {
  const { date, gz, lunar, officer, branch, isHarmony } = day
  return {
    date,
    gz,
    lunar,
    book: `${OFFICER_NOTES[officer]}。书面对「宜${matter.word}」。`,
    ...(hasBirth && {
      you: isHarmony ? '日支与你的属相相合，办起来更顺手。' : '日支与你的属相不冲不犯，可以放心用。',
    }),
    level: levelOf(day),
    badge: `${officer}日`,
    hours: matter.gran === 'hour' ? goodHours(branch) : [],
    ...(matter.gran === 'half' && { half: halfOf(branch) }),
  }
}

/** Its lines are parts of a sentence: whoever shows them ends it. */
function wishedDay(day: JudgedDay, { hourZhi, half }: WishedTime, matter: Pick<LifeEvent, 'gran'>) {
  // The earliest good hour depends on the day's branch alone, so a day advised against can still
  // name one.
  const hour = goodHours(day.branch)[0]
  return {
    date: day.date,
    rec: { gz: day.gz, lunar: day.lunar },
    line: `你心里的这一天是${day.gz}日，${day.note}`,
    line2: day.isTaken
      ? '这一天能用，按自己的安排来就好'
      : '能换就换到前面列出的日子；换不了，就把要紧的一步放在吉时',
    level: levelOf(day),
    ...(matter.gran === 'hour' && hour && { timeLine: `当天${hour.hourZhi}时（${hour.time}）最稳` }),
    ...(hourZhi && { hourName: `${hourZhi}时` }),
    ...(half && { halfName: half === 'am' ? '上午' : '下午' }),
  }
}

function monthTaboos(days: readonly JudgedDay[]) {
  // The set keeps the order of first appearance, so the months follow the window. Offsets 6 and 11
  // are the places of 破 and 闭 among the officers: month branch 3 names 酉 and 寅 days.
  const months = [...new Set(days.map(day => day.monthBranch))]
  return months.map(branch => ({
    termMonth: `${EARTHLY_BRANCHES[branch]}月`,
    taboo: [
      `${EARTHLY_BRANCHES[mod(branch + 6, 12)]}日为月破`,
      `${EARTHLY_BRANCHES[mod(branch + 11, 12)]}日为闭日`,
    ],
  }))
}

function greatMonths(animal: number, days: readonly JudgedDay[]) {
  // Animals six apart share an entry, so 0 and 6 both get the sixth and twelfth months. The check
  // below compares the start of the lunar text, where a leap month begins with 闰 and so does not
  // match.
  const months = GREAT_MONTHS[animal % 6] ?? ''
  return [
    {
      line: `属${ZODIAC[animal]}的大利月在农历${months}月，放在这两个月里办更添和气`,
      inWindow: days.some(({ lunar }) => months.split('、').some(month => lunar.startsWith(`${month}月`))),
    },
  ]
}
