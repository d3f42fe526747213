/**
 * Holds the built-in articles that `growthFeed` shows when the server has none, with `source`
 * picking their label and colours.
 */
export interface GrowthSample {
  id: string
  source: 'daodejing' | 'liaoyu' | 'jieqi'
  title: string
  body: string
  meta: string
}

/**
 * The ids serve as list keys and travel in the route when a card is tapped, so they must stay
 * distinct.
 */
export const GROWTH_SAMPLE_ITEMS: readonly GrowthSample[] = [
  {
    id: 'growth-shangshan',
    source: 'daodejing',
    title: '上善若水',
    body: '水不争高处，却能到它要去的地方；今天遇到硬碰硬的事，先绕一步看看。',
    meta: '道德经 · 第八章 · 2 分钟',
  },
  {
    id: 'growth-zhizu',
    source: 'daodejing',
    title: '知足不辱',
    body: '知道什么已经够了，便不必为多一分去受委屈；睡前数一数今天已有的三样东西。',
    meta: '道德经 · 第四十四章 · 3 分钟',
  },
  {
    id: 'growth-jingzuo',
    source: 'liaoyu',
    title: '静坐入门',
    body: '坐稳，松肩，只数呼气，从一数到十；念头来了不赶它，回到一重新数。',
    meta: '疗愈 · 呼吸与观想 · 5 分钟',
  },
  {
    id: 'growth-chushu',
    source: 'jieqi',
    title: '处暑将至',
    body: '暑气收尾，早晚添一件薄衫，饮食少些冰凉，把睡觉的时辰往前挪一刻。',
    meta: '节气 · 养收之道 · 3 分钟',
  },
]
