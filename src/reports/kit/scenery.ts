/*
 * Draws the report backgrounds as SVG text and wraps them as CSS images. Small helpers return
 * markup for one shape, a scene joins them in painting order, so that later shapes cover earlier
 * ones, and svgCssImage makes the result usable in a style. Each colour passes through the remap
 * that the caller hands down, which lets one drawing serve several themes. Nothing is stored
 * between calls: the same remap gives the same text.
 */
import { svgCssImage } from '@/ui/icons/svgDataUri.ts'
import { type ColorRemap, identityColorRemap } from './colorText.ts'

/**
 * The namespace is required because the drawing is loaded as a document of its own, not as part of
 * the page. Arguments go into the markup unescaped, so attributes must come with their quotes
 * already in place.
 */
export const svg = (viewBox: string, attributes: string, shapes: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}" ${attributes}>${shapes.join('')}</svg>`

/**
 * An opacity of 1 is SVG's default and is left out; 0.18 is written as an attribute.
 */
export const area = (d: string, fill: string, opacity = 1) =>
  `<path d="${d}" fill="${fill}"${opacity < 1 ? ` opacity="${opacity}"` : ''}/>`

/**
 * Without fill="none" a curved path would be filled black. Round caps add half the width beyond
 * each end.
 */
export const line = (d: string, stroke: string, width: number, opacity: number) =>
  `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" opacity="${opacity}"/>`

/** Two hill bands that stretch to any box. */
export const mistHillsSvg = (remap: ColorRemap) =>
  svg('0 0 760 200', 'preserveAspectRatio="none"', [
    area('M0 150 Q150 96 300 138 T620 120 T760 150 V200 H0 Z', remap('#ddd5c6')),
    area('M0 176 Q180 128 380 164 T760 150 V200 H0 Z', remap('#d3cab9')),
  ])

/**
 * This one has no default remap, unlike the other backgrounds, so a caller has to choose the
 * colours.
 */
export const mistHillsBackground = (remap: ColorRemap) => svgCssImage(mistHillsSvg(remap))

/**
 * Trunk and crowns are ready attribute text in the 375 by 210 coordinates of the landscape, so a
 * pine carries its own place and can't be moved by a parameter.
 */
interface Pine {
  color: string
  opacity: number
  trunk: string
  crowns: string[]
}

/**
 * The trunk's middle, 45.1 + 0.9 = 46, is also the x of each crown's tip; shift them together.
 * Crowns run from the lowest to the highest, and each base lies below the tip of the crown before
 * it, which closes the gaps.
 */
const LARGE_PINE: Pine = {
  color: '#5f8f66',
  opacity: 0.4,
  trunk: 'x="45.1" y="65.2" width="1.8" height="5.4"',
  crowns: ['37.5,65.8 54.5,65.8 46,52.6', '39.2,58 52.8,58 46,46', '41.2,50.8 50.8,50.8 46,40'],
}
/**
 * Built in the same way around x = 66, with its foot at 68.8 + 3.6 = 72.4.
 */
const SMALL_PINE: Pine = {
  color: '#6f9a5f',
  opacity: 0.34,
  trunk: 'x="65.1" y="68.8" width="1.8" height="3.6"',
  crowns: ['60,69.2 72,69.2 66,60.4', '61.2,64 70.8,64 66,56', '62.6,59.2 69.4,59.2 66,52'],
}

/**
 * Opacity sits on the group, not on the shapes: the overlapping crowns are first merged and then
 * faded, so no darker patches show where they meet.
 */
const pine = ({ color, opacity, trunk, crowns }: Pine, remap: ColorRemap) =>
  [
    `<g fill="${remap(color)}" opacity="${opacity}"><rect ${trunk}/>`,
    ...crowns.map(points => `<polygon points="${points}"/>`),
    '</g>',
  ].join('')

/** A pale sun over layered hills, two pines, two birds and a ripple. */
export const landscapeScenerySvg = (remap: ColorRemap) =>
  svg('0 0 375 210', 'preserveAspectRatio="xMidYMin slice"', [
    `<circle cx="306" cy="20" r="13" fill="${remap('#f6eed6')}"/>`,
    `<circle cx="310.5" cy="16.5" r="9" fill="${remap('#fffaea')}" opacity="0.68"/>`,
    area('M0,34 C56,28 104,38 160,46 C216,54 286,40 375,32 L375,210 L0,210 Z', remap('#a8c4c0'), 0.18),
    line('M18,48 q70,-14 140,0', remap('#ffffff'), 3.4, 0.55),
    area('M0,52 C50,46 100,56 156,62 C214,68 288,54 375,48 L375,210 L0,210 Z', remap('#8fb2ae'), 0.24),
    line('M126,64 q84,-16.8 168,0', remap('#ffffff'), 2.8, 0.45),
    area('M0,70 C56,64 112,74 176,78 C240,82 306,72 375,74 L375,210 L0,210 Z', remap('#7ba39a'), 0.28),
    pine(LARGE_PINE, remap),
    pine(SMALL_PINE, remap),
    line('M96,24 q2.6,-3.4 5.2,0 q2.6,-3.4 5.2,0', remap('#3d5560'), 1.5, 0.38),
    line('M120,34 q2,-2.7 4.1,0 q2,-2.7 4.1,0', remap('#3d5560'), 1.2, 0.32),
    line('M40,88 q32.5,-2.6 65,0 q32.5,2.6 65,0 q32.5,-2.6 65,0 q32.5,2.6 65,0', remap('#6b6257'), 1, 0.12),
  ])

/**
 * When the image is sized to another ratio, the slice setting fills it completely, keeps the top
 * edge and crops at the bottom or equally at both sides.
 */
export const landscapeSceneryBackground = (remap: ColorRemap = identityColorRemap) =>
  svgCssImage(landscapeScenerySvg(remap))

/** Four low waves, bending up and down in turn. */
const ripple = (x: number, y: number, width: number, height: number) =>
  `M${x},${y}${[-1, 1, -1, 1].map(side => ` q${width / 2},${side * height} ${width},0`).join('')}`

/** A stem that leans to one side, with the seed head at its tip. */
function reed(x: number, y: number, height: number, lean: number, remap: ColorRemap) {
  // SVG's y grows downwards, so the tip is at y - height. For x 17.5, y 132, height 62 and lean -6
  // the tip is at 11.5,70. The curve's control point at 17.5,94.8 stands straight above the foot,
  // so the stem rises upright before it bends; the seed head goes on to 10,63.
  const [tipX, tipY] = [x + lean, y - height]
  return [
    line(`M${x},${y} Q${x},${y - height * 0.6} ${tipX},${tipY}`, remap('#6f9a5f'), 1.3, 1),
    line(`M${tipX},${tipY} l${lean * 0.25},-7`, remap('#a8762f'), 2.2, 0.8),
  ].join('')
}

/**
 * Stems lean by their position in the list: left for the first, right for the second, and so on.
 * Inserting one flips all that follow.
 */
const reeds = (y: number, stems: readonly (readonly [x: number, height: number])[], remap: ColorRemap) =>
  stems.map(([x, height], place) => reed(x, y, height, place % 2 ? 6 : -6, remap)).join('')

/**
 * Pairs of x and height; the foot's y comes from the caller. As const keeps them as pairs, which
 * the parameter type of reeds demands.
 */
const LEFT_REEDS = [
  [4.5, 50],
  [17.5, 62],
  [30.5, 44],
  [43.5, 54],
] as const
/**
 * With five stems the last leans left again, from 374 to 368, and so stays inside the picture's
 * right edge at 375.
 */
const RIGHT_REEDS = [
  [330, 42],
  [341, 56],
  [352, 48],
  [363, 62],
  [374, 52],
] as const

/** Someone poles a covered boat across. */
const boat = (remap: ColorRemap) =>
  [
    '<g opacity="0.32">',
    line('M82.4,90 L86,108', remap('#6b6257'), 0.9, 1),
    area('M63.5,101.5 Q74,104.5 84.5,101 Q82,106.5 78,106.5 H69 Q65,106.5 63.5,101.5 Z', remap('#6b6257')),
    area('M67,102.6 Q67.4,96.4 72,96.4 Q76.6,96.4 77,102.8 Q72,103.6 67,102.6 Z', remap('#5a534a')),
    line('M70,97.4 V102.6', remap('#f2eee5'), 0.6, 0.6),
    line('M74,97.4 V102.6', remap('#f2eee5'), 0.6, 0.6),
    `<circle cx="80.4" cy="92.6" r="1.3" fill="${remap('#5a534a')}"/>`,
    area('M79.2,102.2 L79.6,94.4 H81.4 L82,102 Z', remap('#5a534a')),
    line('M58,107.5 h7', remap('#6b6257'), 0.8, 1),
    line('M83,108.5 h8', remap('#6b6257'), 0.8, 1),
    '</g>',
  ].join('')

/** The moon over still water, with reeds on both sides and a boat between them. */
export const lakesideScenerySvg = (remap: ColorRemap) =>
  svg('0 0 375 210', 'preserveAspectRatio="xMidYMin slice"', [
    `<circle cx="294" cy="27" r="14" fill="${remap('#f6eed6')}"/>`,
    `<circle cx="299" cy="23" r="10" fill="${remap('#fffaea')}" opacity="0.68"/>`,
    area('M0,54 C64,60 124,52 186,62 C248,74 310,68 375,80 L375,210 L0,210 Z', remap('#7f97ab'), 0.24),
    area('M0,90 H375 V210 H0 Z', remap('#9dc0b4'), 0.16),
    line('M0,90 H375', remap('#6b6257'), 1, 0.17),
    line(ripple(36, 101, 71, 2.6), remap('#6b6257'), 1, 0.15),
    line(ripple(10, 115, 57.5, 3.2), remap('#6b6257'), 1, 0.14),
    line(ripple(84, 126, 68, 3), remap('#6b6257'), 1, 0.11),
    line('M283,96 H305 M287,105 H301', remap('#7ca8a3'), 1.4, 0.22),
    boat(remap),
    `<g opacity="0.4">${reeds(132, LEFT_REEDS, remap)}</g>`,
    `<g opacity="0.44">${reeds(134, RIGHT_REEDS, remap)}</g>`,
  ])

export const lakesideSceneryBackground = (remap: ColorRemap = identityColorRemap) =>
  svgCssImage(lakesideScenerySvg(remap))

/**
 * Must match the width and height of the tile below, or the browser scales the rule and its
 * spacing.
 */
export const LITE_TEXTURE_SIZE = '26px 26px'

/** One faint rule of writing paper, to be repeated. */
export const liteTextureTile = (remap: ColorRemap) =>
  svg('0 0 26 26', 'width="26" height="26"', [
    `<path d="M0,25.5 L26,25.5" fill="none" stroke="${remap('#6b6257')}" stroke-width="1" opacity="0.04"/>`,
  ])

/**
 * Holds a single tile whose rule, centred on y = 25.5 and 1 wide, fills exactly the last of its 26
 * rows. Repetition is up to the style that uses it.
 */
export const liteTextureBackground = (remap: ColorRemap = identityColorRemap) =>
  svgCssImage(liteTextureTile(remap))
