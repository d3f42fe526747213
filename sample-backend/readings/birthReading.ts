/*
 * Turns a computed birth chart into the texts of a reading. The strength verdict and the element
 * of the day stem choose two useful and two harmful elements, which pick sentences, colours,
 * directions and trades from ELEMENT_WORDS. The ten gods pick their sentences from PERIOD_NOTES,
 * for the month, the ten-year periods and the single years alike. Nothing is random or kept
 * between calls: the same chart and the same year in `generatedAt` give the same reading.
 */
import { type ElementChar, HEAVENLY_STEMS } from '@/shared/charts/chartSymbols.ts'
import type { BaziChart } from '../almanac/baziChart.ts'
import { ELEMENTS, elementStep, stemElement, tenGod, ZODIAC } from '../almanac/stems.ts'
import { STAR_MEANINGS } from '../almanac/symbolicStars.ts'
import { ELEMENT_WORDS, STEM_WORDS } from './elementWords.ts'

/** How the ten gods of a period colour it. */
const PERIOD_NOTES: Record<string, string> = {
  比肩: '同道多，也有人来分一杯羹。合伙先把账说清，就是好年景。',
  劫财: '花钱的口子多，情分和钱分开放，心里就不乱。',
  食神: '吃得香、睡得稳的十年，手艺和口碑慢慢长出来。',
  伤官: '想法多，敢说敢做。锋芒用在作品上，别用在嘴上。',
  偏财: '机会从外面来，手脚快的人先得。见好就收，是这步运的本事。',
  正财: '一分耕耘一分收成，适合置业、成家，把日子过厚。',
  七杀: '压力大，长进也大。找一位信得过的人商量，难关就成了台阶。',
  正官: '名分与责任一起来，循规矩走，位置自然坐稳。',
  偏印: '适合钻研与转身，少听热闹，多信自己试出来的路。',
  正印: '有长辈与师友扶持，读书、进修、休养都合时宜。',
}
/**
 * These decide the tone of a year, not its note. They must match the names that `tenGod` returns
 * character for character, or the year falls back to neutral.
 */
const GOOD_GODS = ['食神', '正财', '正官', '正印']

/**
 * Takes the year as written, without converting a time zone: '2026-05-01T08:00:00Z' gives 2026.
 */
const years = (generatedAt: string) => Number(generatedAt.slice(0, 4))

/** The master's reading of a birth chart. */
export function birthReading(chart: BaziChart, generatedAt: string) {
  // The place in the list, because `stemElement` and `tenGod` take numbers: 甲 is 0, 丙 is 2.
  const day = HEAVENLY_STEMS.indexOf(chart.dayMaster)
  const self = stemElement(day)
  // STEM_WORDS accepts any string as its key, so the empty texts keep the sentences below from
  // printing "undefined".
  const words = STEM_WORDS[chart.dayMaster] ?? { image: '', temper: '', caution: '' }
  const isStrong = chart.wangShuai.verdict === 'qiang'
  // Searches for the element that lies `step` away from the day's own. If none does, `self` stands
  // in, so both lists below stay complete.
  const ofStep = (step: number) => ELEMENTS.find(one => elementStep(self, one) === step) ?? self
  // A strong chart favours steps 1 and 2; a weak one favours step 4 and its own element. The order
  // counts: the first entry supplies the colours, directions and habits further down.
  const useful: ElementChar[] = isStrong ? [ofStep(1), ofStep(2)] : [ofStep(4), self]
  // What helps a weak chart, step 4 and its own element, is what burdens a strong one. A weak
  // chart gets steps 3 and 1 here, so its step 2 appears in neither list.
  const harmful: ElementChar[] = isStrong ? [ofStep(4), self] : [ofStep(3), ofStep(1)]
  // `useful` holds two entries in both cases; the defaults only satisfy the type of an indexed
  // read.
  const [first = self, second = self] = useful
  // The first god of the month branch names the pattern and selects its note; an empty list counts
  // as 正官.
  const monthGod = chart.month.shiShenZhi[0] ?? '正官'
  const caption = `${chart.dayMaster}${self}日元 · 生于${chart.month.zhi}月`
  const byPillar = {
    year: chart.year.shenSha,
    month: chart.month.shenSha,
    day: chart.day.shenSha,
    time: chart.time.shenSha,
  }
  // A star that stands in several pillars gets one card, at the place where it first occurs from
  // year to time. `byPillar` keeps the repeats.
  const stars = [...new Set(Object.values(byPillar).flat())]

  return {
    headline: { rizhuLabel: isStrong ? `${caption} · 身强` : caption, school: '栖岩家法' },
    wangShuai: {
      verdict: chart.wangShuai.tierZh,
      reason: `${chart.dayMaster}${self}生于${chart.month.zhi}月，月令藏${chart.month.hideGan.join('、')}；全局扶助之力约占百分之${chart.wangShuai.score}，${isStrong ? '根深气足，宜泄宜用' : '气不独旺，宜扶宜养'}。`,
    },
    yongJi: {
      yongShen: useful.map(one => ({
        element: one,
        note: `${one}性${ELEMENT_WORDS[one].nature}，正补此局所需。`,
      })),
      jiShen: harmful.map(one => ({
        element: one,
        note: `${one}再添则偏，遇到${one}旺的年月，凡事留余地。`,
      })),
    },
    pattern: { name: `${monthGod}格` },
    shenSha: {
      byPillar,
      cards: stars.map(name => ({ name, meaning: STAR_MEANINGS[name] ?? '' })),
      summary:
        stars.length > 0
          ? `命中见${stars.join('、')}。星只是提示，路还在脚下。`
          : '命中星曜不显，正好轻装前行。',
    },
    prose: {
      zonglun: [
        `这张盘，日主是${chart.dayMaster}${self}，像${words.image}。${words.temper}，这是你最稳当的本钱。`,
        `生在${chart.month.zhi}月，四周的气候${isStrong ? '偏热闹，力气有余而出口不足' : '有寒有暖，要靠自己挑时候发力'}。把劲用在${first}与${second}的事上，日子会顺得多。`,
      ],
      geju: [
        `格取${monthGod}。${PERIOD_NOTES[monthGod] ?? ''}`,
        `财星不在多，在有没有地方放。先把进项理成两三条清楚的线，再谈放大。`,
      ],
      xingge: [
        `${words.temper}。旁人喜欢和你待在一处，是因为你不藏着。`,
        `只是${words.caution}。话出口前缓一缓，就少了许多回头解释的功夫。`,
      ],
      liuqin: {
        fumu: ['与父母缘分不薄，只是表达各有各的笨。常打电话，比逢年过节的大礼更暖。'],
        hunyin: [
          `夫妻宫坐${chart.day.zhi}，${chart.day.shiShenZhi.join('、')}入宫。要的是能并肩说话的人，不是谁压过谁。`,
        ],
        zinv: ['子女缘来得自然，孩子像你，也会替你补上你没学会的那一课。'],
      },
      jielun: [
        '命是底稿，不是判词。看清了底稿，落笔就稳。',
        `偈曰：${words.image}本自明，莫向旁枝问雨晴。\n守得${first}源长流去，春来自有好风迎。`,
      ],
    },
    baihua: {
      zonglun: `你这个人，${words.temper}。别急着证明自己，先把手边最要紧的一件做完。`,
      yongji: `多接近${useful.join('、')}：颜色选${ELEMENT_WORDS[first].colors.join('、')}，方位往${ELEMENT_WORDS[first].directions.join('、')}。`,
      geju: `你的路子是「${monthGod}」：${PERIOD_NOTES[monthGod] ?? ''}`,
      shensha:
        stars.length > 0
          ? `身上带着${stars.slice(0, 2).join('和')}，关键时候有人、有法子。`
          : '没有特别的星，凭的是平常功夫。',
      liuqin: '家里人不需要你事事周全，需要你坐下来吃顿饭。',
      dayun: '每十年换一次风向。顺风时多走，逆风时修船。',
    },
    health: [
      `平日多留意${ELEMENT_WORDS[harmful[0] ?? self].body}。${ELEMENT_WORDS[harmful[0] ?? self].habit}。`,
      `身上不舒服先看大夫，盘里看的是习惯，不是病。`,
    ],
    topics: {
      study: {
        paras: ['学东西宜先搭骨架再填血肉，一次只攻一处。', '考试前三天少添新题，把错过的再做一遍。'],
      },
      career: {
        paras: [`事业上宜取${first}、${second}之业，让你的长处有出口。`],
        yiye: useful.map(one => ({ elements: [one], words: ELEMENT_WORDS[one].trades })),
      },
      marriage: {
        paras: ['感情里最难得的是把小事说开。遇到合适的人，慢一点也不会错过。'],
        heHun: partners(chart.year.zhi),
      },
      body: {
        paras: ['四时作息有常，就是最好的补。'],
        buKu: {
          needed: !isStrong,
          missing: isStrong ? [] : [first],
          note: isStrong ? '库中有余，不必再补。' : `宜补${first}库：${ELEMENT_WORDS[first].habit}。`,
        },
      },
      quBi: {
        paras: [`顺着${first}的方向安排书桌与出行，心里会静一些。`],
        fangWei: { fangWei: ELEMENT_WORDS[first].directions, colors: ELEMENT_WORDS[first].colors },
      },
    },
    daYunNotes: chart.daYun.map(period => ({
      ganZhi: period.ganZhi,
      note: PERIOD_NOTES[godOf(day, period.ganZhi)] ?? '',
    })),
    liuNianNotes: yearNotes(chart, day, years(generatedAt)),
    tipThisYear: `今年宜把手里的事收成两三件，做一件成一件。${ELEMENT_WORDS[first].habit}。`,
    tipNextYear: '明年风向转暖，该见的人去见，该递的话去递，开春就动。',
  }
}

/**
 * A pair is stem and branch, and only the stem decides the god: 甲子 is judged by 甲.
 */
const godOf = (day: number, pair: string) => tenGod(day, HEAVENLY_STEMS.indexOf(pair.charAt(0)))

/**
 * Keeps ten calendar years, both ends included: for 2026 these are 2024 to 2033. Years that the
 * chart's periods do not cover are left out, so the list can be shorter.
 */
function yearNotes(chart: BaziChart, day: number, now: number) {
  return chart.daYun
    .flatMap(period => period.liuNian)
    .filter(({ year }) => year >= now - 2 && year <= now + 7)
    .map(({ year, ganZhi }) => {
      const god = godOf(day, ganZhi)
      // Four gods are good and two are bad; the other four, 比肩, 伤官, 偏财 and 偏印, stay neutral. The
      // second tag follows from this tone.
      const tone = GOOD_GODS.includes(god) ? 'good' : ['七杀', '劫财'].includes(god) ? 'bad' : 'neutral'
      return {
        year,
        tone,
        tags: [god, tone === 'good' ? '可进' : tone === 'bad' ? '宜守' : '平稳'],
        note: PERIOD_NOTES[god] ?? '',
      }
    })
}

/** Signs of the same group of three suit a partner; the opposite one wants patience. */
function partners(yearBranch: string) {
  // Branches and zodiac signs share one order, so the position serves for both. 申 is 8: offsets 4
  // and 8 wrap to 0 and 4, and offset 6 wraps to 2.
  const own = [...'子丑寅卯辰巳午未申酉戌亥'].indexOf(yearBranch)
  const sign = (offset: number) => ZODIAC[(own + offset) % 12] ?? ''
  return { yi: [sign(4), sign(8)], ji: [sign(6)] }
}
