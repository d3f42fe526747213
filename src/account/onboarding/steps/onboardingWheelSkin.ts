import type { WheelCell, WheelColumnConfig } from '@/ui/wheel/wheelGeometry.ts'

/** From the selected row outwards; the last one also stands for all rows further away. */
const CELLS: readonly [WheelCell, ...WheelCell[]] = [
  { active: true, opacity: 1, fontSize: 18, fontWeight: 600 },
  { active: false, opacity: 0.45, fontSize: 15, fontWeight: 400 },
  { active: false, opacity: 0.22, fontSize: 13, fontWeight: 400 },
  { active: false, opacity: 0.1, fontSize: 13, fontWeight: 400 },
]

export const ONBOARDING_WHEEL_SKIN: WheelColumnConfig = {
  itemH: 36,
  visibleRows: 7,
  fontClassName: 'font-body',
  cell: distance => CELLS[Math.min(distance, CELLS.length - 1)] ?? CELLS[0],
  decayRadius: 3,
  transition: 'font-size 0.14s, opacity 0.14s',
  edgeFade: false,
}
