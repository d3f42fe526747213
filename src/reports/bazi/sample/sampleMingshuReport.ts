/*
 * Supplies a complete fixed report, shown when there is no real one and used by the tests as their
 * base. The pillars are written out by hand, while the luck periods and their years are computed
 * from a list of pairs and one starting point. That computation runs while the module loads, so
 * the constants must stand above the chart; sampleFlowYears may follow it, because function
 * declarations are hoisted.
 */
import { sexagenaryYear } from '@/shared/charts/chartSymbols.ts'
import type { BirthChart, MingshuReportData } from '../data/MingshuReportData.ts'
import { sampleReading } from './sampleReading.ts'

/**
 * A pair's place in the list sets its period, so the order matters. Eight pairs cover the years
 * 1996 to 2075 and the ages 6 to 85.
 */
const LUCK_PAIRS = ['甲申', '乙酉', '丙戌', '丁亥', '戊子', '己丑', '庚寅', '辛卯']
const FIRST_LUCK_YEAR = 1996
/**
 * Belongs to the year above: 1996 - 6 gives 1990, the year of solarDate, so the two must change
 * together.
 */
const FIRST_LUCK_AGE = 6

/**
 * The four pillars have empty shenSha lists, which makes starsOfPillar fall back to the stars of
 * the reading.
 */
const sampleChart: BirthChart = {
  year: {
    gan: '庚',
    zhi: '午',
    hideGan: ['丁', '己'],
    shiShenGan: '偏财',
    shiShenZhi: ['劫财', '伤官'],
    diShi: '帝旺',
    selfDiShi: '沐浴',
    xunKong: '戌亥',
    naYin: '路旁土',
    shenSha: [],
  },
  month: {
    gan: '癸',
    zhi: '未',
    hideGan: ['己', '丁', '乙'],
    shiShenGan: '正官',
    shiShenZhi: ['伤官', '劫财', '正印'],
    diShi: '衰',
    selfDiShi: '墓',
    xunKong: '申酉',
    naYin: '杨柳木',
    shenSha: [],
  },
  day: {
    gan: '丙',
    zhi: '子',
    hideGan: ['癸'],
    shiShenGan: '',
    shiShenZhi: ['正官'],
    diShi: '胎',
    selfDiShi: '胎',
    xunKong: '申酉',
    naYin: '涧下水',
    shenSha: [],
  },
  time: {
    gan: '甲',
    zhi: '午',
    hideGan: ['丁', '己'],
    shiShenGan: '偏印',
    shiShenZhi: ['劫财', '伤官'],
    diShi: '帝旺',
    selfDiShi: '死',
    xunKong: '辰巳',
    naYin: '沙中金',
    shenSha: [],
  },
  gender: 'male',
  solarDate: '1990-07-10',
  lunarDate: '一九九〇年五月十八',
  birthHour: 12,
  birthMinute: 0,
  wuxingCount: { jin: 1, mu: 2, shui: 2, huo: 4, tu: 3 },
  mingGong: '己丑',
  taiYuan: '甲戌',
  shenGong: '乙酉',
  wangShuai: { resolution: 'engine', verdict: 'qiang', score: 70, tierZh: '身强', deferReason: '' },
  daYun: LUCK_PAIRS.map((ganZhi, period) => {
    // 丁亥 has index 3, so it begins in 2026 at age 36 and ends at 45, the last age included.
    const startYear = FIRST_LUCK_YEAR + period * 10
    const startAge = FIRST_LUCK_AGE + period * 10
    return {
      ganZhi,
      startYear,
      startAge,
      endAge: startAge + 9,
      liuNian: sampleFlowYears(startYear, startAge),
    }
  }),
}

/**
 * Ten consecutive years fill a period exactly up to the next one, so no year occurs in two
 * periods.
 */
function sampleFlowYears(startYear: number, startAge: number) {
  return Array.from({ length: 10 }, (_, index) => ({
    year: startYear + index,
    age: startAge + index,
    ganZhi: sexagenaryYear(startYear + index),
  }))
}

/** What the page shows to somebody who opens it without a report. */
export const sampleMingshuReport: MingshuReportData = {
  richChart: sampleChart,
  report: sampleReading,
  safety: { verdict: 'pass' },
  source: { engineVersion: 'tavik-bazi@2.0.0-fixture' },
  generatedAt: '2026-06-05T00:00:00.000Z',
}
