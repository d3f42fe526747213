/**
 * Maps the kind of a card to the chart it can start and hands that to the caller's `launch`, which
 * isn't called for a kind without a chart.
 */
export type ChartMode = 'bazi' | 'gua'

interface ChartLaunch {
  mode: ChartMode
  subjectId?: string
}

export function chartModeForChip(kind: string): ChartMode | undefined {
  if (kind === 'bazi' || kind === 'bazi_pick') return 'bazi'
  return kind === 'liuyao' ? 'gua' : undefined
}

/** False when no chart belongs to this kind of card. */
export function launchChartMode(
  launch: (chart: ChartLaunch) => void,
  kind: string,
  subject?: { id: string },
): boolean {
  const mode = chartModeForChip(kind)
  if (mode) launch({ mode, ...(subject && { subjectId: subject.id }) })
  return mode !== undefined
}
