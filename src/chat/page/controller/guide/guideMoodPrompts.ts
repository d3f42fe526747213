/** What someone might want to say who doesn't know how to begin. */
export const GUIDE_MOOD_PROMPTS = [
  '想给自己定个小目标，陪我想想',
  '今天有点累，想听句鼓励',
  '想找个人说说话',
  '有件开心的事，想告诉你',
  '心里乱乱的，想理一理',
  '好像没人懂我，你愿意听吗',
  '最近总睡不好，怎么办',
  '有个决定，我拿不定主意',
  '想家了',
  '我是不是对自己太苛刻了',
  '想重新开始，又有点怕',
  '今天受了点委屈',
  '想学着慢下来',
  '有个人，我一直放不下',
  '工作好累，还要不要坚持',
  '想夸夸今天的自己',
  '跟家人闹别扭了，想和好',
  '我想变得勇敢一点',
  '一个人待着，有点闷',
  '想知道，下一步往哪儿走',
] as const

const CHIP_COUNT = 3

/** Three of them, shuffled. */
export function pickGuideChips(random: () => number = Math.random): string[] {
  const prompts: string[] = [...GUIDE_MOOD_PROMPTS]
  for (let i = prompts.length - 1; i > 0; i -= 1) {
    const j = Math.floor(random() * (i + 1))
    const [a = '', b = ''] = [prompts[i], prompts[j]]
    prompts[i] = b
    prompts[j] = a
  }
  return prompts.slice(0, CHIP_COUNT)
}
