/*
 * Sets its children in the type style of a level, with font size and letter spacing converted by
 * `designPx`.
 */
import type { CSSProperties, ReactNode } from 'react'
import { designPx } from './tokens/designPx.ts'
import { type TypographyLevel, typographyStyle } from './tokens/typographyTokens.ts'

interface TypographyProps {
  level: TypographyLevel
  className?: string
  style?: CSSProperties
  children?: ReactNode
}

export function Typography({ level, className, style, children }: TypographyProps) {
  const { fontSize, letterSpacing, ...face } = typographyStyle(level)
  // `parseFloat` drops the unit behind the number, since `designPx` takes a plain number.
  const levelStyle: CSSProperties = { ...face, fontSize: designPx(Number.parseFloat(fontSize)) }
  if (letterSpacing) levelStyle.letterSpacing = designPx(Number.parseFloat(letterSpacing))
  // The caller's `style` is spread last, so it wins over the level's.
  return (
    <span className={className} style={{ ...levelStyle, ...style }}>
      {children}
    </span>
  )
}
