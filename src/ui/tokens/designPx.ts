/** A length of the 375-wide design for inline styles: it grows with the root font. */
export const designPx = (px: number) => `${px / 16}rem`
