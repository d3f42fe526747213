/**
 * Builds the SVG text of the two-coloured art icons once, when the module loads. Each entry calls
 * picture, which supplies the outer tag and a gradient and hands the gradient's paint to a draw
 * function; bar helps with the rounded strips. The results are complete SVG documents, unlike the
 * bare shapes of the line icons.
 */
const INK = '#2F2924'

/** A picture of 36 × 36 whose accent() shapes share one gradient. */
function picture(name: string, draw: (accent: string) => string) {
  // The id carries the name because url(#…) is looked up across a whole document: two pictures
  // placed inline in one page would otherwise share the first gradient.
  const gradient = `art-${name}`
  // With userSpaceOnUse the gradient runs from (8, 4) to (26, 32) of the picture's own grid, so it
  // sweeps across all accent shapes together and does not start afresh in each.
  return [
    '<svg xmlns="http://www.w3.org/2000/svg" width="36" height="36" viewBox="0 0 36 36" fill="none">',
    `<defs><linearGradient id="${gradient}" x1="8" y1="4" x2="26" y2="32" gradientUnits="userSpaceOnUse">`,
    '<stop stop-color="#F9CFA3"/><stop offset="1" stop-color="#F26C00"/></linearGradient></defs>',
    draw(`url(#${gradient})`),
    '</svg>',
  ].join('')
}

/**
 * A radius of half the shorter side gives fully round ends: 2.4 for a bar of 4.8 × 12, 2.2 for one
 * of 26 × 4.4.
 */
const bar = (x: number, y: number, width: number, height: number, fill: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${Math.min(width, height) / 2}" fill="${fill}"/>`

/**
 * Left edges, 7.4 apart. With bars 4.8 wide the gaps are 2.6, and the last bar ends at 31.5, which
 * leaves 4.5 free on both sides of the 36.
 */
const BAR_COLUMNS = [4.5, 11.9, 19.3, 26.7]

/** Three columns of characters, cut out of the scroll. */
const WRITING = 'M12 14.5h2.2v8.5h-2.2zM16.9 15h2.2v8.5h-2.2zM21.8 14.5h2.2v5h-2.2z'

/**
 * Later shapes paint over earlier ones, so the order inside a picture matters: the tick of "zeshi"
 * has to follow the body it lies on. In "report-fill" the even-odd rule turns WRITING into holes,
 * because it is part of the same path as the scroll.
 */
export const artIconSvgs = {
  bazi: picture('bazi', accent =>
    BAR_COLUMNS.map(x => bar(x, 5, 4.8, 12, accent) + bar(x, 19, 4.8, 12, INK)).join(''),
  ),
  zhanbu: picture('zhanbu', accent =>
    [
      bar(5, 5, 26, 4.4, accent),
      bar(5, 12.2, 11, 4.4, INK),
      bar(20, 12.2, 11, 4.4, INK),
      bar(5, 19.4, 26, 4.4, accent),
      bar(5, 26.6, 11, 4.4, INK),
      bar(20, 26.6, 11, 4.4, INK),
    ].join(''),
  ),
  ceming: picture('ceming', accent =>
    [
      bar(5, 6, 11, 3.6, INK),
      bar(5, 13.5, 7, 3.6, INK),
      bar(5, 27.5, 26, 3.6, INK),
      `<g fill="${accent}" transform="rotate(38 24 14)"><rect x="21.8" y="1" width="4.4" height="11" rx="2.2"/>`,
      '<path d="M20.6 13.6h6.8c1.2 3-.2 7-3.4 10.4-3.2-3.4-4.6-7.4-3.4-10.4Z"/></g>',
    ].join(''),
  ),
  hepan: picture(
    'hepan',
    accent =>
      `<circle cx="13.5" cy="18" r="9.5" fill="${accent}"/><circle cx="23" cy="18" r="8" stroke="${INK}" stroke-width="3.4"/>`,
  ),
  zeshi: picture('zeshi', accent =>
    [
      `<path d="M4.5 15h27v11a5 5 0 0 1-5 5h-17a5 5 0 0 1-5-5Z" fill="${accent}"/>`,
      `<path d="M9.5 7h17a5 5 0 0 1 5 5v1.5h-27V12a5 5 0 0 1 5-5Z" fill="${INK}"/>`,
      bar(10, 3.5, 3.4, 6, INK),
      bar(22.6, 3.5, 3.4, 6, INK),
      '<path d="m12.8 22.6 3.7 3.6 6.8-6.8" stroke="#fff" stroke-width="2.8" stroke-linecap="round" stroke-linejoin="round"/>',
    ].join(''),
  ),
  'report-fill': picture('report-fill', accent =>
    [
      '<g transform="rotate(-8 18 18)">',
      `<path fill-rule="evenodd" fill="${accent}" d="M7 8c7 3.5 15 3.5 22 0v16.5c-7 3.5-15 3.5-22 0Z${WRITING}"/>`,
      `<path d="M5.5 6.5v18.5M30.5 6.5v18.5" stroke="${INK}" stroke-width="3.6" stroke-linecap="round"/>`,
      `<circle cx="5.5" cy="30" r="2" fill="${INK}"/><circle cx="30.5" cy="30" r="2" fill="${INK}"/></g>`,
    ].join(''),
  ),
  'gift-fill': picture('gift-fill', accent =>
    [
      `<path d="M5 13.5h11.8v6H7a2 2 0 0 1-2-2ZM19.2 13.5H31v4a2 2 0 0 1-2 2h-9.8ZM7 21.5h9.8V32H11a4 4 0 0 1-4-4ZM19.2 21.5H29V28a4 4 0 0 1-4 4h-5.8Z" fill="${accent}"/>`,
      `<path d="M18 11.5c-1-4.5-3.6-7-6.2-7-2.2 0-3.6 1.4-3.6 3.2 0 2.4 2.8 3.8 9.8 3.8ZM18 11.5c1-4.5 3.6-7 6.2-7 2.2 0 3.6 1.4 3.6 3.2 0 2.4-2.8 3.8-9.8 3.8Z" stroke="${INK}" stroke-width="2.8" stroke-linejoin="round"/>`,
    ].join(''),
  ),
}
