/** The shape elements between the tags of an SVG file. */
export const shapesOf = (svg: string) =>
  svg.slice(svg.indexOf('>', svg.indexOf('<svg')) + 1, svg.lastIndexOf('</svg>')).trim()
