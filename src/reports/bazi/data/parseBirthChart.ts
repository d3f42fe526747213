/*
 * Turns a value of unknown shape into a BirthChart, or into null when one of the four pillars
 * can't be read. The nested parts differ in how they fail: a bad pillar sinks the whole chart, a
 * missing strength record becomes undefined, and a luck period or year without its numbers is
 * dropped from its list.
 */
import type { ElementKey } from '@/shared/charts/chartSymbols.ts'
import { numberOf, optionalText, recordsOf, textFields, textLists, textOf } from '@/shared/looseFields.ts'
import { isGender } from '@/shared/Subject.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'
import type { BirthChart, ChartPillar, LuckPeriod, StrengthAssessment } from './MingshuReportData.ts'

/** Nothing without its four pillars. */
export function parseBirthChart(value: unknown): BirthChart | null {
  const fields = asPlainObject(value)
  const year = parsePillar(fields?.year)
  const month = parsePillar(fields?.month)
  const day = parsePillar(fields?.day)
  const time = parsePillar(fields?.time)
  if (!fields || !year || !month || !day || !time) return null
  return {
    year,
    month,
    day,
    time,
    gender: isGender(fields.gender) ? fields.gender : undefined,
    birthHour: numberOf(fields.birthHour),
    birthMinute: numberOf(fields.birthMinute),
    wuxingCount: parseWuxingCount(fields.wuxingCount),
    ...textFields(fields, ['solarDate', 'lunarDate', 'mingGong', 'taiYuan', 'shenGong']),
    wangShuai: parseStrength(fields.wangShuai),
    daYun: recordsOf(fields.daYun).flatMap(entry => parseLuckPeriod(entry) ?? []),
  }
}

function parsePillar(value: unknown): ChartPillar | null {
  const fields = asPlainObject(value)
  // Stem and branch only have to be strings, so empty ones pass; the other fields of a pillar
  // never decide whether it counts.
  if (typeof fields?.gan !== 'string' || typeof fields.zhi !== 'string') return null
  return {
    ...textFields(fields, ['gan', 'zhi', 'shiShenGan', 'diShi', 'selfDiShi', 'xunKong', 'naYin']),
    ...textLists(fields, ['hideGan', 'shiShenZhi', 'shenSha']),
  }
}

/** The engine may have weighed only some of the elements; the others keep their plain count. */
function parseWuxingCount(value: unknown): BirthChart['wuxingCount'] {
  const counts = asPlainObject(value)
  const weighted = asPlainObject(counts?.weighted)
  // Weighted value first, then the plain count, then 0: jin 1 with a weighted jin of 1.5 gives
  // 1.5. With ?? a weighted 0 stands, where || would go on to the plain count.
  const countOf = (key: ElementKey) => numberOf(weighted?.[key]) ?? numberOf(counts?.[key]) ?? 0
  return {
    jin: countOf('jin'),
    mu: countOf('mu'),
    shui: countOf('shui'),
    huo: countOf('huo'),
    tu: countOf('tu'),
  }
}

function parseStrength(value: unknown): StrengthAssessment | undefined {
  const fields = asPlainObject(value)
  // Kept apart from a record of empty texts; strengthLabel answers both with no label.
  if (!fields) return undefined
  return {
    ...textFields(fields, ['resolution', 'verdict', 'deferReason']),
    score: numberOf(fields.score),
    tierZh: optionalText(fields.tierZh),
  }
}

function parseLuckPeriod(fields: PlainObject): LuckPeriod | null {
  const startYear = numberOf(fields.startYear)
  const startAge = numberOf(fields.startAge)
  const endAge = numberOf(fields.endAge)
  // Compared with undefined and not tested for truth, so that a period starting at age 0 is kept.
  if (startYear === undefined || startAge === undefined || endAge === undefined) return null
  // flatMap drops an entry that gives an empty array and keeps an object as it is.
  const liuNian = recordsOf(fields.liuNian).flatMap(entry => {
    const year = numberOf(entry.year)
    const age = numberOf(entry.age)
    return year === undefined || age === undefined ? [] : { year, age, ganZhi: textOf(entry.ganZhi) }
  })
  return { ganZhi: textOf(fields.ganZhi), startYear, startAge, endAge, liuNian }
}
