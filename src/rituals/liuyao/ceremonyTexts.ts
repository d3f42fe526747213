/**
 * Plain title and step labels for the entry, assembling and judging ceremonies; the steps are
 * listed in order.
 */
interface CeremonyTexts {
  title: string
  steps: readonly string[]
}

export const ENTRY_CEREMONY: CeremonyTexts = { title: '栖岩取象', steps: ['凝神 · 请卦', '一念 · 起卦'] }
export const ASSEMBLING: CeremonyTexts = {
  title: '装 卦',
  steps: ['纳甲配干支', '分配五行', '排六亲', '安世应', '定动爻'],
}
export const JUDGING: CeremonyTexts = {
  title: '断 卦',
  steps: ['取用神', '论旺衰', '看生克冲合', '断吉凶'],
}
