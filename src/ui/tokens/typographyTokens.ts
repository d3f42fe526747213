/*
 * Defines the text levels and turns one into an inline style. A level names its font by token key;
 * typographyStyle swaps that key for a var() reference and copies the other fields unchanged. The
 * type of the levels derives from the table, so a new entry extends it by itself.
 */
import type { FontToken } from './fontTokens.ts'

interface TypographyToken {
  font: FontToken
  fontSize: string
  fontWeight: string
  lineHeight: string
  letterSpacing?: string
}

export const typographyTokens = {
  'ritual-lg': {
    font: 'f-brush',
    fontSize: '40px',
    fontWeight: '400',
    lineHeight: '1.2',
    letterSpacing: '2px',
  },
  'ritual-md': {
    font: 'f-brush',
    fontSize: '24px',
    fontWeight: '400',
    lineHeight: '1.4',
    letterSpacing: '1px',
  },
  handwritten: { font: 'f-hand', fontSize: '18px', fontWeight: '400', lineHeight: '1.5' },
  'body-lg': { font: 'f-serif', fontSize: '16px', fontWeight: '500', lineHeight: '1.7' },
  'body-md': { font: 'f-serif', fontSize: '15.5px', fontWeight: '400', lineHeight: '1.6' },
  'label-sm': {
    font: 'f-sans',
    fontSize: '13px',
    fontWeight: '400',
    lineHeight: '1.4',
    letterSpacing: '0.5px',
  },
  'utility-xs': { font: 'f-sans', fontSize: '12px', fontWeight: '500', lineHeight: '1.2' },
} as const satisfies Record<string, TypographyToken>

export type TypographyLevel = keyof typeof typographyTokens

export interface TypographyStyle {
  fontFamily: string
  fontSize: string
  fontWeight: string
  lineHeight: string
  letterSpacing?: string
}

export function typographyStyle(level: TypographyLevel): TypographyStyle {
  // Catches names that arrive unchecked; an unknown one would otherwise fail in the destructuring
  // below with a message that doesn't name the level.
  if (!Object.hasOwn(typographyTokens, level)) throw new Error(`unknown typography level: ${level}`)
  // letterSpacing travels in the rest, so a level without it yields a style without that key.
  const { font, ...style }: TypographyToken = typographyTokens[level]
  return { fontFamily: `var(--${font})`, ...style }
}
