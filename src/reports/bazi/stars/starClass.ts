/**
 * Sorts a star's name into good, neutral or bad. Exact membership in one of two lists decides
 * first; only an unlisted name is judged by the characters it contains.
 */
export type ShenshaClass = 'ji' | 'neutral' | 'xiong'

const AUSPICIOUS_SHENSHA: ReadonlySet<string> = new Set(
  `天乙贵人 太极贵人 福星贵人 国印贵人 文昌贵人 天厨贵人 德秀贵人 天德贵人 月德贵人 天德合 月德合 天赦日 天喜
   天医 红鸾 三奇 禄神 拱禄 学堂 词馆 六秀日 十灵日 金神 将星 天乙`.split(/\s+/),
)

const INAUSPICIOUS_SHENSHA: ReadonlySet<string> = new Set(
  `羊刃 飞刃 血刃 灾煞 劫煞 亡神 孤辰 寡宿 孤鸾煞 阴差阳错 十恶大败 四废日 九丑日 元辰 勾绞煞 披麻 丧门 吊客
   白虎 天罗 地网 天转 地转 童子煞 流霞 八专日 空亡 红艳煞 咸池 大耗`.split(/\s+/),
)

/** Auspicious, neutral or inauspicious; a star that tradition doesn't list is told by its name. */
export function classifyShensha(star: string): ShenshaClass {
  const name = star.trim()
  if (AUSPICIOUS_SHENSHA.has(name)) return 'ji'
  if (INAUSPICIOUS_SHENSHA.has(name)) return 'xiong'
  // The order settles names that fit several rules: 贵人 wins over 刃 and 煞, and these win over 德.
  if (name.includes('贵人')) return 'ji'
  if (/[刃煞]/.test(name)) return 'xiong'
  return name.includes('德') ? 'ji' : 'neutral'
}
