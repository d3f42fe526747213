export const svgDataUri = (svg: string) => `data:image/svg+xml,${encodeURIComponent(svg)}`
