/**
 * Holds example questions grouped by topic and draws three of them at random. A draw first takes a
 * topic out of a copy of the list and then picks one question within it, so no topic comes up
 * twice.
 */
interface QuestionTopic {
  k: string
  qs: readonly string[]
}

/** What people really ask about themselves: one affair, and a clear answer. */
export const LIUYAO_PRESET_QUESTIONS: readonly QuestionTopic[] = [
  {
    k: '财运',
    qs: [
      '朋友欠我的钱，年底前能要回来吗？',
      '我手头这套房，今年能卖出去吗？',
      '攒下的这笔钱，我该不该现在就拿去买房？',
      '我想盘下街口那家小店，能赚到钱吗？',
      '我今年的年终奖，能发到手吗？',
      '我做的副业，半年内能有稳定收入吗？',
      '表哥拉我合伙做生意，我该不该入股？',
      '我这次跟老板提加薪，能成吗？',
      '拖了三个月的尾款，我这个月能收到吗？',
      '店里一直亏着，我要不要再撑半年？',
    ],
  },
  {
    k: '感情',
    qs: [
      '我和 TA 能不能走到最后？',
      '分手两个月了，我们还能和好吗？',
      '我喜欢的那个人，对我有意思吗？',
      '异地第三年，我该不该辞职去 TA 的城市？',
      '今年我能遇到想结婚的人吗？',
      '我爸妈会同意我们的婚事吗？',
    ],
  },
  {
    k: '健康',
    qs: [
      '下个月的手术，我能顺利吗？',
      '我失眠这么久，入冬前能好起来吗？',
      '调养了一年，我今年能怀上孩子吗？',
      '我的腰伤，能不靠手术养好吗？',
      '换了这位医生，我的病会有起色吗？',
      '我现在的身体，能撑住再上一年夜班吗？',
    ],
  },
  {
    k: '事业学业',
    qs: [
      '今年我能不能升职？',
      '昨天面试的那家公司，会录用我吗？',
      '外地有份新工作，我该不该去？',
      '今年考研，我能上岸吗？',
      '部门要裁员，我能留下来吗？',
      '我该不该离开大城市，回老家考编？',
    ],
  },
  {
    k: '目标心愿',
    qs: [
      '我的签证，这次能批下来吗？',
      '摇了两年的号，我今年能摇中吗？',
      '驾照科目三，这次我能过吗？',
      '我写的小说，今年能出版吗？',
      '明年春天，我能搬进自己的房子吗？',
      '走丢的猫，还会回到我身边吗？',
    ],
  },
]

/** Three examples from three different topics. */
export function pickPresetQuestions(random = Math.random): string[] {
  // Splice removes each drawn topic, so it works on a copy; the exported list has to stay whole
  // for the next draw.
  const topics = [...LIUYAO_PRESET_QUESTIONS]
  return Array.from({ length: 3 }, () => {
    // The length is read anew because the list shrinks from 5 to 4 to 3. If random gives 0.5 each
    // time, index 2 of five is 健康, and index 2 of the remaining four is 事业学业.
    const [topic] = topics.splice(indexBelow(topics.length, random), 1)
    // The empty string would appear only with fewer than three topics or a topic without
    // questions.
    return topic?.qs[indexBelow(topic.qs.length, random)] ?? ''
  })
}

/**
 * Random has to stay below 1, or the index would equal the length and point past the end.
 */
const indexBelow = (length: number, random: () => number) => Math.floor(random() * length)
