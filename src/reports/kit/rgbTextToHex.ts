const RGB_TEXT = /^rgb\((\d+), *(\d+), *(\d+)\)$/

/** "#383229" for "rgb(56, 50, 41)"; any other text stays as it is. */
export function rgbTextToHex(color: string): string {
  const channels = RGB_TEXT.exec(color.trim())?.slice(1)
  if (!channels) return color
  return `#${channels.map(channel => Number(channel).toString(16).padStart(2, '0')).join('')}`
}
