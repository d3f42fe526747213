/*
 * Draws a landscape as SVG text and wraps it as a CSS image. The wall and the tower are path
 * strings built once at load; the scene then lists its shapes from back to front, since later ones
 * are painted over earlier ones. Colours pass through the remap, so a caller can recolour the same
 * drawing.
 */
import { svgCssImage } from '@/ui/icons/svgDataUri.ts'
import { type ColorRemap, identityColorRemap } from '../kit/colorText.ts'
import { area, line, svg } from '../kit/scenery.ts'

/**
 * SVG heights count downwards, so the wall, from 90 up to 70, stands 20 units high.
 */
const GROUND = 90
const WALL_TOP = 70

/** Teeth along the top of the wall, from one side to the other. */
const battlements = Array.from({ length: 25 }, () => 'v-4 h8 v4 h7').join(' ')
/**
 * Each tooth moves 8 + 7 = 15 units to the right, and 25 of them make 375, the width of the view
 * box. Changing the count or a tooth's width leaves the wall short or too long.
 */
const cityWall = `M0,${WALL_TOP} ${battlements} V${GROUND} H0 Z`

/** The tower over the gate: two curved roofs, the passage left open. */
const gateTower = [
  `M150,${GROUND} L155,60 H220 L225,${GROUND} H197 V79 a9.5,9.5 0 0 0 -19,0 V${GROUND} Z`,
  'M146,59 Q158,57 164,49 H211 Q217,57 229,59 Z',
  'M168,48 V42 H207 V48 Z',
  'M158,41.5 Q169,39.5 175,31 H200 Q206,39.5 217,41.5 Z',
].join(' ')

/**
 * Three triangles, each narrower and higher than the one below, and a trunk 1.6 wide. The parts
 * overlap, so no gap shows between them.
 */
const pine = (x: number, height: number) =>
  [0, 0.28, 0.52]
    .map((lift, tier) => {
      // For a height of 30 the lowest tier has its foot at 86.4 and its tip at 74.4; the next
      // starts at 78, below that tip.
      const [half, foot] = [height * (0.3 - tier * 0.06), GROUND - height * (0.12 + lift)]
      return `M${x - half},${foot} L${x},${foot - height * 0.4} L${x + half},${foot} Z`
    })
    .concat(`M${x - 0.8},${GROUND} v${-height * 0.14} h1.6 v${height * 0.14} Z`)
    .join(' ')

/** Morning before a city gate; the pillar of an old sundial throws its long shadow. */
export const zeshiScenerySvg = (remap: ColorRemap) =>
  svg('0 0 375 210', 'preserveAspectRatio="xMidYMin slice"', [
    area(`M74,${WALL_TOP} a21,21 0 0 1 42,0 Z`, remap('#d8a52e'), 0.42),
    area(cityWall, remap('#8195b8'), 0.2),
    area(gateTower, remap('#8195b8'), 0.2),
    line(
      `M0,${WALL_TOP + 4} H152 M223,${WALL_TOP + 4} H375 M164,49 H211 M175,31 H200`,
      remap('#4a5b74'),
      1,
      0.14,
    ),
    area([pine(16, 34), pine(36, 26), pine(54, 30)].join(' '), remap('#4f7a86'), 0.34),
    line(`M0,${GROUND} H375`, remap('#4a5b74'), 1, 0.28),
    line(`M318,${GROUND} L375,108`, remap('#4a5b74'), 1, 0.26),
    area(`M316,${GROUND} h5 L375,105 V111 Z`, remap('#4a5b74'), 0.22),
    area(`M316.2,${GROUND} L317,22 h3 L320.8,${GROUND} Z`, remap('#56688a'), 0.6),
    area('M312.5,22 h12 l-2,-4 h-8 Z', remap('#56688a'), 0.44),
    line('M256,22 q3,-3.8 6,0 q3,-3.8 6,0 M276,32 q2.4,-3 4.8,0 q2.4,-3 4.8,0', remap('#4a5b74'), 1.6, 0.3),
  ])

export const zeshiSceneryBackground = (remap: ColorRemap = identityColorRemap) =>
  svgCssImage(zeshiScenerySvg(remap))
