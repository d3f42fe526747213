import { testIdProps } from '@/ui/testIdProps.ts'

export interface HexLineModel {
  /** A solid line, else a broken one. */
  yang: boolean
  /** A moving line. */
  move: boolean
}

interface HexLineProps {
  line: HexLineModel
  tid: string
  color?: string
  moveColor?: string
  /** In design pixels. */
  width?: number
}

/** One line of a hexagram: a single bar, or two with a gap between them. */
export function HexLine({
  line: { yang, move },
  tid,
  color = 'var(--ink)',
  moveColor = 'var(--cinnabar)',
  width = 100,
}: HexLineProps) {
  const barStyle = { background: move ? moveColor : color }
  return (
    <div
      className="flex h-9 gap-10"
      style={{ width: `calc(${width} * var(--spacing))` }}
      {...testIdProps(`${tid}-${yang ? 'yang' : 'yin'}${move ? '-move' : ''}`)}
    >
      <div className="flex-1 rounded-2" style={barStyle} />
      {!yang && <div className="flex-1 rounded-2" style={barStyle} />}
    </div>
  )
}
