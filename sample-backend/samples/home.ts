/*
 * Holds the sample content of the home page: keywords of the day, short articles to grow by, and
 * fortunes for a day, a month and a year. The keywords and fortunes are fixed objects shared by
 * all readers, so callers should not change them. The articles are built anew on each call,
 * because they carry the current date. The fortunes also define which periods are valid, through a
 * type and a runtime check.
 */
import { localDay } from '../core/sampleTime.ts'

export const DAILY_KEYWORDS = {
  keywords: ['开口', '缓行'],
  dressing: { clothing: ['青', '米白', '墨蓝'], accessory: ['和田玉(青)', '银'] },
  topic: { tag: '今日一问', title: '有什么话，你想说却一直没说？' },
}

/**
 * Takes the source as a pair of title and excerpt, which keeps the entries below short. sourceUrl
 * is the same for every article.
 */
const article = (
  id: string,
  productionLine: string,
  angle: string,
  title: string,
  body: string,
  source: [string, string],
) => ({
  id,
  productionLine,
  angle,
  title,
  body,
  sourceTitle: source[0],
  sourceUrl: '',
  sourceExcerpt: source[1],
})

/**
 * A function rather than a constant: localDay() is read at call time, so a server that runs past
 * midnight doesn't keep serving the date on which it started.
 */
export const dailyGrowth = () => ({
  localDate: localDay(),
  items: [
    article(
      'growth-zhizhi',
      'classic_wisdom',
      '读一句',
      '知止而后有定',
      '停下来不是认输，是让心里的水先清一清。今天挑一件事，明白地说「先到这里」。',
      ['大学', '知止而后有定，定而后能静。'],
    ),
    article(
      'growth-yuqi',
      'emotion_inner',
      '看自己',
      '给情绪起个名字',
      '生气的时候，先别问对错，问它叫什么：是委屈，是怕，还是累？叫出名字，它就小了一半。',
      ['黄帝内经', '恬淡虚无，真气从之。'],
    ),
    article(
      'growth-tingjian',
      'relationships',
      '待人',
      '听完再答',
      '别人说话时，我们常在心里写回信。今天试一次，听到最后一个字再开口。',
      ['论语 · 为政', '多闻阙疑，慎言其余。'],
    ),
    article(
      'growth-jiayan',
      'family_intimacy',
      '家里',
      '饭桌上不谈输赢',
      '一家人坐下来，赢了道理，输了热气。把那句「我早说过」咽下去，换成「再添一碗」。',
      ['朱子家训', '居家戒争讼。'],
    ),
    article(
      'growth-xianhou',
      'work_choices',
      '做事',
      '先做最小的那一步',
      '拖着的事，往往不是难，是大。切下一角，十分钟做完，剩下的自己会动。',
      ['道德经 · 六十三章', '图难于其易，为大于其细。'],
    ),
    article(
      'growth-zaoqi',
      'habits_growth',
      '日课',
      '把早晨还给自己',
      '起来的头一刻钟不看手机，只做一件喜欢的小事。一个月后，你会多出一个人来商量。',
      ['颜氏家训', '少而不学，悔之晚矣。'],
    ),
    article(
      'growth-jieqi',
      'solar_terms_life',
      '时令',
      '跟着节气换一口气',
      '天冷先暖脚，天热先静心。身子比日历知道得早，听它的。',
      ['月令七十二候', '蛰虫始振，鱼陟负冰。'],
    ),
    article(
      'growth-chadao',
      'traditional_culture',
      '旧物',
      '一杯茶的三次水',
      '头一道洗尘，第二道见味，第三道见人。急着喝头道的人，常说茶苦。',
      ['茶经', '茶性俭，不宜广。'],
    ),
    article(
      'growth-qianlong',
      'yixue_shushu',
      '识卦',
      '潜龙勿用',
      '不是不让你动，是说时候没到，先把力气养足。养着的人，不是闲人。',
      ['周易 · 乾卦', '潜龙勿用，阳在下也。'],
    ),
  ],
})

export const FORTUNES = {
  day: {
    wealth: '进出相抵，宜收不宜借。有人来谈合伙，先听数目，再听交情。',
    health: '午后易乏，眯一刻钟胜过两杯咖啡；晚饭少一口，睡得更沉。',
    career: '上午把难的说清，下午自然有人接手。',
  },
  month: {
    wealth: '月中有一笔迟来的钱，别急着花出去，放过这个月再说。',
    health: '肩颈紧，每坐一个时辰起来走一走，热水比膏药管用。',
    career: '旧事有回音，新事先观望，月底见分晓。',
  },
  year: {
    wealth: '上半年守，下半年有一次稳当的机会，先看清再伸手。',
    health: '睡眠是今年的根本，睡稳了，什么都跟着稳。',
    career: '宜深耕不宜频换，秋后有人把担子递给你，接得住。',
  },
}
/**
 * Taken from the keys of FORTUNES, so adding a period there extends this type and isPeriod
 * together.
 */
export type Period = keyof typeof FORTUNES
/**
 * Narrows untrusted input before it is used as a key. Object.hasOwn accepts 'month' but refuses
 * inherited names such as 'toString', which the in operator would let through.
 */
export const isPeriod = (value: unknown): value is Period =>
  typeof value === 'string' && Object.hasOwn(FORTUNES, value)
