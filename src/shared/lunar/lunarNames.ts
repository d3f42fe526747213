/**
 * Names lunar months and days by their number less one; a number outside the tables gives an empty
 * text.
 */
const LUNAR_MONTH_NAMES = ['正', '二', '三', '四', '五', '六', '七', '八', '九', '十', '冬', '腊']

const LUNAR_DAY_NAMES = [
  ...['初一', '初二', '初三', '初四', '初五', '初六', '初七', '初八', '初九', '初十'],
  ...['十一', '十二', '十三', '十四', '十五', '十六', '十七', '十八', '十九', '二十'],
  ...['廿一', '廿二', '廿三', '廿四', '廿五', '廿六', '廿七', '廿八', '廿九', '三十'],
]

/** 正月 … 腊月; a negative month is the leap month, 闰四月 for -4. */
export function lunarMonthName(month: number): string {
  // A leap month shares its namesake's entry; 0 looks up index -1 and finds nothing.
  const name = LUNAR_MONTH_NAMES[Math.abs(month) - 1]
  if (!name) return ''
  return month < 0 ? `闰${name}月` : `${name}月`
}

export function lunarDayName(day: number): string {
  return LUNAR_DAY_NAMES[day - 1] ?? ''
}
