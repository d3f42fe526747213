/*
 * Draws the mark as an inline SVG, coloured from the design tokens, and hands the markup to
 * `svgDataUri`. Paper fills the disc, and one ink path covers the right half with its lower bulge.
 */
import { tokenColor } from '../tokens/tokenColor.ts'
import { svgDataUri } from './svgDataUri.ts'

/** The brand's taiji mark. */
export function taijiIconDataUri({ accent = false }: { accent?: boolean } = {}): string {
  const ink = tokenColor('ink')
  const paper = tokenColor('paper-card')
  // This dot sits at (50, 74), inside the ink bulge, so it needs a colour other than ink to be
  // seen.
  const lowerDot = accent ? tokenColor('cinnabar') : paper
  return svgDataUri(
    [
      '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" fill="none">',
      '<clipPath id="disc"><circle cx="50" cy="50" r="48"/></clipPath><g clip-path="url(#disc)">',
      `<rect width="100" height="100" fill="${paper}"/>`,
      `<path d="M50 2a48 48 0 0 1 0 96a24 24 0 0 1 0-48a24 24 0 0 0 0-48Z" fill="${ink}"/>`,
      `<circle cx="50" cy="26" r="6.5" fill="${ink}"/><circle cx="50" cy="74" r="6.5" fill="${lowerDot}"/>`,
      `</g><circle cx="50" cy="50" r="48" stroke="${ink}" stroke-width="2" stroke-opacity="0.85"/></svg>`,
    ].join(''),
  )
}
