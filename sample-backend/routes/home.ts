/*
 * Answers the home page's requests for one signed-in account. Keywords and growth come straight
 * from samples, while the cast and the fortunes are worked out from the almanac. The cast needs
 * the stored birth and is refused without it. Fortunes go through two stages: the account
 * remembers when each period was first asked for, and later requests compare the clock with that
 * time until the text counts as written. The date range beside a fortune is found by walking from
 * today to both ends of the current pillar.
 */
import { Hono } from 'hono'
import { clock } from '@/shared/clock.ts'
import { baziChart } from '../almanac/baziChart.ts'
import { ageOn, birthMoment, fourPillars } from '../almanac/fourPillars.ts'
import { nameReading } from '../almanac/nameReading.ts'
import { pairText } from '../almanac/stems.ts'
import type { Account } from '../core/Account.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { refusal } from '../core/refusal.ts'
import { dayAhead, daysAgo, localDay } from '../core/sampleTime.ts'
import { RUNNING_CONVERSATION_ID } from '../samples/conversations.ts'
import { DAILY_KEYWORDS, dailyGrowth, FORTUNES, isPeriod, type Period } from '../samples/home.ts'

/** Fortunes are written when first asked for; the page asks again until they are there. */
const WRITING_MS = 4000

export const homeRoutes = new Hono<BackendEnv>()
  .get('/daily-keywords', c => c.json<Answer<'getHomeDailyKeywords'>>(DAILY_KEYWORDS))
  .get('/recall-topic', c => {
    const isKnown = c.get('account').seed === 'furnished'
    const topic = {
      topicText: '要不要换工作',
      sourceRef: RUNNING_CONVERSATION_ID,
      lastActiveAt: daysAgo(1, 21, 40),
    }
    // An account with any other seed gets a null topic, not an error.
    return c.json<Answer<'getHomeTopicRecall'>>({ topic: isKnown ? topic : null })
  })
  .get('/daily-growth', c => c.json<Answer<'getHomeDailyGrowth'>>(dailyGrowth()))
  .get('/cast', c => c.json(homeCast(c.get('account'))))
  .get('/sanjie', c => {
    const account = c.get('account')
    const period = c.req.query('period') ?? 'year'
    if (!isPeriod(period)) throw refusal(400, 'INVALID_PERIOD', '没有这个时段')
    // The first asking time is kept per period. If each request stored a new one, a page that
    // polls faster than the delay would never see the fortune.
    const askedAt = account.fortunesAskedAt.get(period) ?? clock.now()
    account.fortunesAskedAt.set(period, askedAt)
    // The switch holds the answer at "generating" however long ago the period was asked for.
    const isWriting = clock.now() - askedAt < WRITING_MS || account.switches.isOn('homeGenerating')
    return c.json<Answer<'getHomeSanjie'>>(isWriting ? { status: 'generating' } : fortuneAnswer(period))
  })

function homeCast({ self, gender, displayName }: Account): Answer<'getHomeCast'> {
  if (!self) throw refusal(404, 'PROFILE_BIRTH_MISSING', '还没有填写生辰')
  const { year, month, day, time, solarDate, lunarDate, birthHour, birthMinute } = baziChart(self)
  const pair = ({ gan, zhi }: typeof day) => ({ gan, zhi })
  const reading = nameReading(displayName, self.gender, ageOn(localDay(), birthMoment(self)))
  return {
    dayPillar: { day: pair(day), gender: gender ?? self.gender },
    chart: {
      year: pair(year),
      month: pair(month),
      day: pair(day),
      time: pair(time),
      solarDate,
      lunarDate,
      birthHour,
      birthMinute,
    },
    nameScroll: { benKey: reading.benKey, gender: self.gender, name: displayName, age: reading.age },
  }
}

function fortuneAnswer(period: Period): Answer<'getHomeSanjie'> {
  const { from, to } = daysOfPillar(period)
  const range = dayRange(from, to)
  return {
    status: 'ready',
    ...FORTUNES[period],
    periodLabel: {
      ganZhi: pairText(pillarOn(localDay(), period)) + { day: '日', month: '月', year: '年' }[period],
      range,
      // A year is read in halves, one line after the other.
      rangeSegments: period === 'year' ? halvesOf(from, to) : [range],
    },
  }
}

/**
 * The Set folds equal ends into one: 2025-03-05 to 2025-04-03 gives "03.05–04.03", while a single
 * day gives just "03.05".
 */
const dayRange = (from: string, to: string) =>
  [...new Set([from, to])].map(day => day.slice(5).replace('-', '.')).join('–')

/**
 * Dates are parsed and printed in UTC, so no day shifts. For 01-01 to 01-04 the middle is noon on
 * 01-02, which gives 01.01–01.02 and 01.03–01.04, with no gap or overlap.
 */
function halvesOf(from: string, to: string) {
  const middleMs = (Date.parse(from) + Date.parse(to)) / 2
  const day = (ms: number) => new Date(ms).toISOString().slice(0, 10)
  return [dayRange(from, day(middleMs)), dayRange(day(middleMs + 86_400_000), to)]
}

/**
 * Noon stands for the whole date, so days compared with each other are read at the same hour.
 */
function pillarOn(date: string, period: Period) {
  const [year = 0, month = 1, day = 1] = date.split('-').map(Number)
  return fourPillars({ year, month, day, hour: 12, minute: 0, isHourKnown: true })[period]
}

/** Months and years turn with the solar terms, not with the calendar. */
function daysOfPillar(period: Period) {
  const pillar = pillarOn(localDay(), period)
  // Steps one day at a time while the next day still has today's pillar, and returns the last day
  // that matched. A day pillar changes at the first step, so both ends are today.
  const edge = (step: 1 | -1) => {
    let days = 0
    while (pillarOn(dayAhead(days + step), period) === pillar) days += step
    return dayAhead(days)
  }
  return { from: edge(-1), to: edge(1) }
}
