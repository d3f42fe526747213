/** Which card a tool call shows, by its name. The first rule that matches wins. */
export function toolCardKind(toolName: string | undefined): string {
  const name = (toolName ?? '').toLowerCase()
  const has = (...parts: string[]) => parts.some(part => name.includes(part))

  if (has('ask_choice', 'ask.choice')) return 'ask_choice'
  if (has('zeshi', '择时')) return 'zeshi'
  // The lookahead refuses an underscore after `report`, so `liuyao.report_shi` keeps the hexagram
  // card while `liuyao.report` becomes `guashu`.
  if (has('liuyao', '卦')) return /liuyao\.report(?!_)/.test(name) ? 'guashu' : 'liuyao'
  // Each name that enters here also returns here, so `bazi.report` gets `mingshu` from the last
  // line, not from the rule below.
  if (has('bazi', '八字')) {
    if (has('pick_subject')) return 'bazi_pick'
    if (has('collect_birth')) return 'bazi_birth'
    if (has('confirm_birth')) return 'bazi_review'
    return has('report') ? 'mingshu' : 'bazi'
  }
  if (has('mingshu', '命书') || name === 'report.generate') return 'mingshu'
  return 'tool'
}

const TITLES: ReadonlyMap<string, string> = new Map([
  ['liuyao', '解象'],
  ['bazi', '八字'],
  ['mingshu', '生辰报告'],
  ['guashu', '栖岩解象报告'],
  ['bazi_pick', '选择命主'],
  ['bazi_birth', '录入生辰'],
  ['bazi_review', '核对生辰'],
])

export function toolCardTitle(toolName: string | undefined): string {
  // `||` lets an empty name reach the generic title too; a kind without an entry, such as `tool`,
  // shows the tool's name.
  return TITLES.get(toolCardKind(toolName)) ?? (toolName || '术法')
}

export function isAskInputTool(toolName: string | undefined): boolean {
  return /ask[_.]input/i.test(toolName ?? '')
}

export function isLiuyaoCaptureQuestionTool(toolName: string | undefined): boolean {
  return /liuyao[._]capture_question/i.test(toolName ?? '')
}
