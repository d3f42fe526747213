/**
 * Holds the wording of the onboarding screens as constants, apart from the components that show
 * it.
 */
export const SPLASH_COPY = {
  wordmark: '塔维',
  tagline: '智慧之道',
  blurb: '真实智者的 AI 分身，随时可得的智慧之旅',
  cta: '开始旅程',
}

/**
 * Keyed by IntroIndex, so it counts from 1: INTRO_SLIDES[1] is the first slide. A new index needs
 * an entry here too.
 */
export const INTRO_SLIDES = {
  // Larger text breaks between the two halves.
  1: { title: '千年东方智慧\u200b触手可及', subtitle: '让千年东方智慧，个性化的抵达每一个用户' },
  2: { title: '真人老师的AI分身', subtitle: '24 小时在线陪伴，越聊越懂你' },
  3: { title: '心里的事，各有各的问法', subtitle: '看命势、问一卦、测名字、合姻缘、挑日子……' },
}

export const ONBOARDING_COPY = {
  gender: { title: '你的性别', male: '男', female: '女', required: '请选择你的性别' },
  birthDate: { title: '你的出生年月日' },
  birthTime: { title: '出生的时间' },
  name: {
    title: '怎么称呼你',
    subtitle: '建议填写真实姓名，测名字时会用到',
    placeholder: '你的名字',
    anonymous: '就叫无名',
  },
  generating: '正在为你生成首页',
}

export const ONBOARDING_CONTINUE_LABEL = '继续'
