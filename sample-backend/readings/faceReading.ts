/*
 * Supplies fixed readings of a face or a palm in two forms, built from the same constants. The
 * branch alone selects the texts; the person seen is passed through and changes none of them.
 * `structuredReading` hands over the tables nearly as they stand, while `sectionedReading`
 * flattens some of them into titled texts and reduces the anchors to four fields. A change to a
 * shared constant therefore shows in both forms.
 */
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'

/**
 * Goes unchanged into `subject` of the structured form; the sectioned form does not carry it.
 */
export interface PersonSeen {
  label: string
  sex: '男' | '女'
  age: number
}

/**
 * The entries differ in shape: `stages` has a list of phases in place of `featureWords`, and
 * `currentState` has neither. The sectioned form takes just `name` and `conclusion`, and `name`
 * becomes the title by which the client sorts, so renaming a dimension there can change where its
 * text lands.
 */
const DIMENSIONS = {
  face: [
    {
      key: 'personality',
      name: '性情',
      conclusion: '眉目舒展，心里有主见却不逼人，熟了才看得见热忱。',
      strength: 'strong',
      featureWords: ['眉清', '目定'],
    },
    {
      key: 'career',
      name: '事业',
      conclusion: '额宽而正，适合先学后做，三十五岁前后有人把担子交给你。',
      strength: 'medium',
      featureWords: ['额阔', '印堂开'],
    },
    {
      key: 'wealth',
      name: '财帛',
      conclusion: '鼻准有肉，财是攒出来的，不宜借钱做大。',
      strength: 'medium',
      featureWords: ['鼻直', '准圆'],
    },
    {
      key: 'relationship',
      name: '情缘',
      conclusion: '嘴角微扬，容易让人放下防备；真要走近，还得多说一句。',
      strength: 'tendency',
      featureWords: ['唇润'],
    },
    {
      key: 'stages',
      name: '阶段',
      conclusion: '三停匀称，起步稳、中段发力，晚景从容。',
      strength: 'medium',
      stages: [
        { phase: 'early', stageLabel: '三十岁前', desc: '打底子，多看多学。', current: false },
        { phase: 'mid', stageLabel: '三十至五十', desc: '担事的时候，贵在选对人。', current: true },
        { phase: 'late', stageLabel: '五十以后', desc: '收成自己来，守住身子就好。', current: false },
      ],
    },
    {
      key: 'health',
      name: '起居',
      conclusion: '眼下微青，近来睡得少，早些收灯。',
      strength: 'tendency',
      featureWords: ['眼下微青'],
    },
  ],
  palm: [
    {
      key: 'personality',
      name: '性情',
      conclusion: '掌心厚实，待人诚恳，答应的事会记在心上。',
      strength: 'strong',
      featureWords: ['掌厚', '指匀'],
    },
    {
      key: 'career',
      name: '事业',
      conclusion: '事业线起得晚而直，中年后越走越顺。',
      strength: 'medium',
      featureWords: ['线直'],
    },
    {
      key: 'wealth',
      name: '财帛',
      conclusion: '太阳丘微隆，名声先来，财随其后。',
      strength: 'medium',
      featureWords: ['太阳丘隆'],
    },
    {
      key: 'currentState',
      name: '眼下',
      conclusion: '掌色偏淡，近来耗神，缓一缓再接新事。',
      strength: 'tendency',
    },
  ],
}

/**
 * Appears in the structured form alone, so a text that both forms need does not belong here.
 */
const TOPICS = {
  face: [
    { verdict: '贵人缘在长辈', body: '遇到难处，先问一位年长的朋友，一句话能省你半年。' },
    { verdict: '近来心事重', body: '印堂有聚气之象，把事写在纸上，心里就空出来了。' },
  ],
  palm: [
    { verdict: '重情，也重诺', body: '婚姻线清而长，认定了就不轻易改。' },
    { verdict: '思虑多于行动', body: '智慧线长，想好的事给自己定个日子，到了就动手。' },
  ],
}

/**
 * Shared by both branches. The structured form sends the pairs as they are; the sectioned form
 * makes one text with a line for each, such as 先养神：每晚给自己留一刻钟, and so on.
 */
const ADVICE = [
  { lead: '先养神', text: '每晚给自己留一刻钟，不看手机，只听呼吸。' },
  { lead: '再开口', text: '想说的话分成两句，第一句先说对方的好。' },
  { lead: '后定事', text: '大决定放在上午，那时你最清醒。' },
]

/**
 * Spread last into the structured form, so its keys land beside `dimensions` and `topics`, and a
 * key of the same name would replace theirs. The three weights add up to 1: 0.33 + 0.35 + 0.32. Of
 * an anchor, the sectioned form keeps `part`, `points` and `detail` but drops `reading`.
 */
const FACE_PARTS = {
  santing: {
    readout: '上停开阔，中停丰隆，下停圆厚，三停相称。',
    segments: [
      { part: 'upper', stageLabel: '早年', weight: 0.33 },
      { part: 'mid', stageLabel: '中年', weight: 0.35 },
      { part: 'lower', stageLabel: '晚年', weight: 0.32 },
    ],
    legend: [
      { title: '上停', note: '看起步与家底' },
      { title: '中停', note: '看担当与作为' },
      { title: '下停', note: '看归宿与余福' },
    ],
    plainTags: ['起步稳', '中年发力', '晚景宽'],
  },
  wuguan: [
    { part: '眉', note: '疏朗有序，兄弟朋友缘厚。' },
    { part: '眼', note: '神藏而定，看事看得准。' },
    { part: '鼻', note: '山根有势，中年得位。' },
    { part: '口', note: '棱角分明，言出有信。' },
    { part: '耳', note: '轮廓贴脑，听得进劝。' },
  ],
  wuguanSummary: '五官以眼为最，靠眼光吃饭不会错。',
  moles: '左颧小痣主人情往来，帮忙之前先量力。',
  anchors: [
    { points: [{ x: 0.5, y: 0.33 }], part: '印堂', detail: '开', reading: '心气通达，近来有事在心里打转。' },
    { points: [{ x: 0.51, y: 0.45 }], part: '鼻准', detail: '圆', reading: '财帛有库，贵在守。' },
    { points: [{ x: 0.56, y: 0.51 }], part: '口角', detail: '扬', reading: '人缘好，一开口就近了。' },
  ],
}

/**
 * Takes the place of FACE_PARTS for a palm. Its anchors need the same fields, since
 * `sectionedReading` reads either table with the same code. `left_palm` agrees with the side
 * `left` given there and with 左手 in PHOTO_NOTES; to show the other hand, change all three
 * together.
 */
const PALM_PARTS = {
  mainLines: [
    { line: '婚姻', note: '清而长', reading: '一份感情能走很远。' },
    { line: '智慧', note: '长而微弯', reading: '想得周全，宜早些动手。' },
    { line: '事业', note: '中段渐深', reading: '三十五岁后路子变宽。' },
    { line: '生命', note: '环抱有力', reading: '底子好，别仗着底子好熬夜。' },
  ],
  palmMounts: [
    { mount: '关门1', elevation: '隆' },
    { mount: '关门2', elevation: '平' },
    { mount: '关门3', elevation: '平' },
    { mount: '太阳丘', elevation: '隆' },
    { mount: '月亮丘', elevation: '陷' },
  ],
  anchorPalmRole: 'left_palm',
  anchors: [
    { points: [{ x: 0.54, y: 0.47 }], part: '太阳丘', detail: '隆', reading: '名声在外，做事有人看见。' },
    {
      points: [{ x: 0.61, y: 0.74 }],
      part: '月亮丘',
      detail: '陷',
      reading: '想象用得少，偶尔让自己发发呆。',
    },
  ],
}

/**
 * Used as `cardSummary` in both forms, and once more as the section 一句话总评, so the card and the
 * full text agree.
 */
const SUMMARIES = { face: '眉目定、三停匀：稳中有进的面相。', palm: '掌厚线清：重情重诺的一双手。' }

/** The form with rated dimensions. */
export const structuredReading = (branch: GuanxiangBranch, subject: PersonSeen) => ({
  variant: branch,
  subject,
  cardSummary: SUMMARIES[branch],
  photoClarity: 'A',
  dimensions: DIMENSIONS[branch],
  topics: TOPICS[branch],
  advice: ADVICE,
  ...(branch === 'face' ? FACE_PARTS : PALM_PARTS),
})

/**
 * Sent as the single section 照片条件, with the line break inside its text. The structured form has
 * `photoClarity` instead.
 */
const PHOTO_NOTES = {
  face: '正面、光线均匀，眉眼口鼻都看得清。\n两耳只露出一半，耳后不作判断。',
  palm: '左手，掌心朝上，主线清楚。\n指尖略暗，指纹不作判断。',
}

/**
 * The title above this text depends on the branch: 核心画像 for a face, 当前手相总评 for a palm.
 */
const PORTRAITS = {
  face: '眉目舒展，三停匀称。看着温和，心里有主见；不争一时，走得长远。',
  palm: '掌厚指匀，主线少有断续。待人诚恳，答应的事会记在心上。',
}

/** The older form: titled texts. The client sorts them by their titles. */
export const sectionedReading = (branch: GuanxiangBranch) => ({
  sections: [
    { title: '照片条件', text: PHOTO_NOTES[branch] },
    { title: '一句话总评', text: SUMMARIES[branch] },
    { title: branch === 'face' ? '核心画像' : '当前手相总评', text: PORTRAITS[branch] },
    ...DIMENSIONS[branch].map(({ name, conclusion }) => ({ title: name, text: conclusion })),
    { title: '给你的话', text: ADVICE.map(({ lead, text }) => `${lead}：${text}`).join('\n') },
  ],
  anchors: (branch === 'face' ? FACE_PARTS : PALM_PARTS).anchors.map(({ part, points, detail }) => ({
    partName: part,
    side: branch === 'face' ? 'none' : 'left',
    points,
    displayNote: detail,
  })),
  cardSummary: SUMMARIES[branch],
})
