const IMAGE_PLACEHOLDER = /^\[图片[:：].*\]$/

/** A message with pictures names them in its text, for readers that can't show them. */
export function stripImagePlaceholders(text: string): string {
  return text
    .split('\n')
    .filter(line => !IMAGE_PLACEHOLDER.test(line.trim()))
    .join('\n')
    .trim()
}
