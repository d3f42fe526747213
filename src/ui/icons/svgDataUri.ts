export const svgDataUri = (svg: string) => `data:image/svg+xml,${encodeURIComponent(svg)}`

/** The value of a CSS background or mask. */
export const svgCssImage = (svg: string) => `url("${svgDataUri(svg)}")`
