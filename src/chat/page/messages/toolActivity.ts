const LABELS: readonly [RegExp, string][] = [
  [/^media|image/, '绘制图卷'],
  [/report|^mingshu|generate/, '书写报告'],
  [/^liuyao/, '起卦推演'],
  [/^(bazi|ziwei)/, '排盘推演'],
  [/^(knowledge|memory|session)/, '查阅古籍'],
]

/** What the master does while this tool runs. The first that fits counts. */
export function toolActivityLabel(toolName: string): string {
  const name = toolName.toLowerCase()
  return LABELS.find(([pattern]) => pattern.test(name))?.[1] ?? '为你查证'
}

export const typingActivityText = (personaTitle: string, toolName: string) =>
  `${personaTitle.trim()}正在${toolActivityLabel(toolName)}`
