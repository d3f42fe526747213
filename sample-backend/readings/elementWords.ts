/*
 * Holds the fixed phrases for elements and day stems that `birthReading` sets into its sentences.
 * They are fragments, so their wording has to fit the text around them.
 */
import type { ElementChar } from '@/shared/charts/chartSymbols.ts'

/**
 * The texts carry no closing mark, because the templates add their own 。 or ，. The lists are
 * joined with 、 or handed on as arrays.
 */
interface ElementWords {
  nature: string
  trades: string[]
  directions: string[]
  colors: string[]
  body: string
  habit: string
}

/**
 * The key type demands an entry for each element, so a lookup here needs no fallback, unlike one
 * in STEM_WORDS.
 */
export const ELEMENT_WORDS: Record<ElementChar, ElementWords> = {
  木: {
    nature: '生发条达',
    trades: ['教育', '出版', '园林', '设计'],
    directions: ['正东', '东南'],
    colors: ['青', '碧'],
    body: '肝胆与筋骨',
    habit: '晨起走一走，见见草木，别把话闷在心里',
  },
  火: {
    nature: '明亮上行',
    trades: ['传媒', '餐饮', '电子', '演艺'],
    directions: ['正南'],
    colors: ['赤', '紫'],
    body: '心脉与眼目',
    habit: '夜里早些收灯，少与人争快慢',
  },
  土: {
    nature: '厚重承载',
    trades: ['地产', '农业', '仓储', '咨询'],
    directions: ['本地', '西南'],
    colors: ['黄', '褐'],
    body: '脾胃',
    habit: '三餐定时，凡事留一口气再答应',
  },
  金: {
    nature: '收敛决断',
    trades: ['金融', '法务', '机械', '珠宝'],
    directions: ['正西', '西北'],
    colors: ['白', '金'],
    body: '肺与皮肤',
    habit: '秋冬护好口鼻，该断的事不拖过三天',
  },
  水: {
    nature: '流动深藏',
    trades: ['贸易', '物流', '旅行', '研究'],
    directions: ['正北'],
    colors: ['黑', '蓝'],
    body: '肾与腰膝',
    habit: '多喝温水，早些睡，把主意写下来再睡',
  },
}

/**
 * `image` follows 像, and `caution` follows 只是, so both must read on from there.
 */
interface StemWords {
  image: string
  temper: string
  caution: string
}

/**
 * Keyed by plain strings: a missing stem is no type error, and the reader has to supply a default.
 */
export const STEM_WORDS: Record<string, StemWords> = {
  甲: { image: '参天之木', temper: '正直向上，认准的事能扛很久', caution: '宁折不弯，容易把好意说成硬话' },
  乙: { image: '藤萝花草', temper: '柔韧细密，懂得借势而生', caution: '顾虑太多，常替别人把路走完' },
  丙: {
    image: '当空之日',
    temper: '热忱坦荡，走到哪里哪里就亮',
    caution: '来得快去得也快，先暖了别人才想起自己',
  },
  丁: { image: '案上灯烛', temper: '心思细亮，能照见旁人看不见的角落', caution: '一件小事能想一整夜' },
  戊: { image: '城墙高山', temper: '稳重可托，答应的事不轻易改', caution: '慢半拍开口，心意常被误作冷淡' },
  己: { image: '田园沃土', temper: '包容能养，身边人都觉得踏实', caution: '什么都肯接，最后累的是自己' },
  庚: { image: '出鞘之剑', temper: '果决重义，临事有担当', caution: '刃口朝外，先伤了近处的人' },
  辛: { image: '匣中珠玉', temper: '精致自持，对人对事都有分寸', caution: '太在意别人的眼光，委屈不肯说' },
  壬: { image: '奔流江河', temper: '眼界开阔，善于变通', caution: '支流太多，水势便散了' },
  癸: { image: '林间雨露', temper: '安静敏锐，润物无声', caution: '想得深却迟迟不动身' },
}
