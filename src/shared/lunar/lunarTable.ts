export const LUNAR_TABLE_FIRST_YEAR = 1900
export const LUNAR_TABLE_LAST_YEAR = 2100

const CHARS_PER_YEAR = 5

/** Five base-36 characters a year, twenty years a line: month lengths, leap month and new-year day. */
export const LUNAR_TABLE = [
  '2gmaa3wi8i31n6t2agy23o2mj2qduj1z1w63fn1m2krq11qa8i3780i2dhd13tput2w0232217v3ifn12njor1t10p3a2eh2jafm',
  '3zcsy31mw527olp3o3fa2t5fa1w8tx3fnbo2ksdl1t4sy379g22deli3qvjf2w02f220ty3ihcq2qd3o1w1553a1552gfwz3wivn',
  '31lbf24ymz3lact2t5yi1z32t3fo9w2krpl1qavn378np2atd93qvjq2w04t24uju3ig8i2nlb91w40a3cvgq2gjv93tpqv31lcm',
  '27rud3ladx2t68i1z0kl3fov92kqq21nlav34fiz2dmje3qvl62w0a124uvm3lahe2nkth1tft73a1qj2gluz3to6l2ys8d27rzd',
  '3o42x2t7ki1z3fp3fokl2mlvx3zbyu34dyu2ajzp3qvv92w0x524wb63lb4i2qecm1t74m378lz2glw63whga2ysid27nwp3o2tl',
  '2t66r1w8q33ctuz2hye31q9ui34ei22aul13tpyc2yte1222dv3ih792njn11tdil378ol2gsdm3whxu31mzp27vii3o40a2t7dh',
  '1z1v23ctw62hygl1q9wy377wy2alr93qvxh2vz9n21zmf3foh72njoa1t7863a1yh2h5ci3wj0y31mhx27ux73laa32qcob1wbx7',
  '3ctyl2hylm1qb0y3798y2do2t3qx452w02d2217x3ig1i2kqlx1t7sa3a2mh2jgya3wjo231mw627rrq3laaf2qcpi1w5w53cuad',
  '2kqx51nloz34eqb2atd73qvjf2t6xn221cq3ig6i2nkv91tg0a3a1xm2gn113wivp2ys6l24yp93lad12t60a1w6ud3cvj92ks3u',
  '1qhlh34fx22au6m3qvkm2w051221f63iggi2nlid1w7d6377uz2dr4n3tokr2ys7v24yqe3lai22t6c21z2913cv2d2hyff1ngkb',
  '34ecr',
].join('')

export interface LunarYearInfo {
  /** 0 for none, else the month that the leap month follows. */
  leapMonth: number
  /** Bit i is the length of the year's i-th month: 1 for 30 days, 0 for 29. */
  daysBits: number
  /** Day of the solar year on which the lunar year begins, January 1 being 1. */
  lnyDoy: number
}

export function lunarYearInfo(year: number): LunarYearInfo | null {
  if (!Number.isInteger(year) || year < LUNAR_TABLE_FIRST_YEAR || year > LUNAR_TABLE_LAST_YEAR) return null
  const start = (year - LUNAR_TABLE_FIRST_YEAR) * CHARS_PER_YEAR
  const entry = Number.parseInt(LUNAR_TABLE.slice(start, start + CHARS_PER_YEAR), 36)
  return { daysBits: entry & 0x1fff, leapMonth: (entry >> 13) & 0xf, lnyDoy: (entry >> 17) & 0x3f }
}

/** The months in their order; a leap month is the negative of the month it follows. */
export function lunarMonthsOfYear(year: number): number[] | null {
  const info = lunarYearInfo(year)
  if (!info) return null
  const months: number[] = []
  for (let month = 1; month <= 12; month += 1) {
    months.push(month)
    if (month === info.leapMonth) months.push(-month)
  }
  return months
}

export function lunarMonthDays(year: number, month: number): 29 | 30 | null {
  const info = lunarYearInfo(year)
  const position = lunarMonthsOfYear(year)?.indexOf(month) ?? -1
  if (!info || position < 0) return null
  return (info.daysBits >> position) & 1 ? 30 : 29
}
