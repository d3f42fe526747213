/*
 * Builds a single line of text from a birth's solar date, lunar date and year branch, dropping
 * each part that comes out empty before the rest are joined.
 */
import { birthTimeText } from '@/shared/birth/birthText.ts'
import { BRANCH_ZODIAC } from '@/shared/charts/chartSymbols.ts'

interface Birth {
  solarDate: string
  lunarDate: string
  birthHour?: number | null
  birthMinute?: number | null
  year: { zhi: string }
  time: { zhi: string }
}

/**
 * Matches only a run of numerals at the start that ends in 年: 二〇二〇年 alone leaves nothing, 闰五月十八
 * stays whole.
 */
const LUNAR_YEAR = /^[〇一二三四五六七八九十廿卅零]+年/

/** 公历 1990-07-10 12:00 · 农历五月十八 午时 · 生肖马; what is unknown is left out. */
export function birthLine(birth: Birth, { separator = ' · ', labelGap = '' } = {}): string {
  const { solarDate, birthHour, birthMinute } = birth
  const lunarDay = birth.lunarDate.replace(LUNAR_YEAR, '')
  const branch = birth.time.zhi
  const zodiac = BRANCH_ZODIAC[birth.year.zhi]
  return [
    solarDate && ['公历', solarDate, birthTimeText(birthHour, birthMinute)].filter(Boolean).join(' '),
    lunarDay && `农历${labelGap}${lunarDay}${branch && ` ${branch}时`}`,
    zodiac && `生肖${labelGap}${zodiac}`,
  ]
    .filter(Boolean)
    .join(separator)
}
