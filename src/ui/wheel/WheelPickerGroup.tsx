/*
 * Lays out wheel columns in a row and draws a pair of lines across them around the selected row.
 * It keeps no state: the parent supplies the rows and indices, and a pick goes back to it with the
 * number of its column added. The columns and the band share one skin, so the band is exactly one
 * row high.
 */
import { WheelColumn } from './WheelColumn.tsx'
import { DEFAULT_WHEEL_CONFIG, type WheelColumnConfig } from './wheelGeometry.ts'

interface PickerColumn {
  label: string
  /** Each text once. */
  rows: readonly string[]
  /**
   * If left out, the column falls back to its own default of 15.
   */
  fontSize?: number
  /**
   * Doubles as the React key, so two columns must not share one; without it the position serves.
   */
  testIdBase?: string
}

interface WheelPickerGroupProps {
  columns: readonly PickerColumn[]
  /** The selected row of each column. */
  indices: readonly number[]
  onPick(column: number, row: number): void
  colors: { hairColor: string; activeColor: string; inactiveColor: string }
  skin?: WheelColumnConfig
}

/** Wheels side by side under one band. */
export function WheelPickerGroup({
  columns,
  indices,
  onPick,
  colors,
  skin = DEFAULT_WHEEL_CONFIG,
}: WheelPickerGroupProps) {
  const { hairColor, activeColor, inactiveColor } = colors
  return (
    <div className="relative flex gap-12">
      {columns.map(({ label, rows, fontSize, testIdBase }, column) => (
        <WheelColumn
          key={testIdBase ?? column}
          label={label}
          items={rows}
          index={indices[column] ?? 0}
          onPick={row => onPick(column, row)}
          activeColor={activeColor}
          inactiveColor={inactiveColor}
          fontSize={fontSize}
          fadeEdges
          dragWithMouse
          skin={skin}
          testIdBase={testIdBase}
        />
      ))}
      <div
        className="pointer-events-none absolute inset-x-0 top-1/2 z-2 -translate-y-1/2 border-y"
        style={{ height: skin.itemH, borderColor: hairColor }}
      />
    </div>
  )
}
