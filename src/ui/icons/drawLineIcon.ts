/** Stands in a shape for the icon's colour, where a part is filled and not stroked. */
export const COLOR_SLOT = '__C__'

/** Draws shape elements of the 24-unit grid in one colour. */
export const drawLineIcon = (shapes: string, color: string, strokeWidth: number, size: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" width="${size}" height="${size}" fill="none" stroke="${color}" stroke-width="${strokeWidth}" stroke-linecap="round" stroke-linejoin="round">${shapes.replaceAll(COLOR_SLOT, color)}</svg>`
