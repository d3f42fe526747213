/*
 * Holds the colours of the five elements as hex and derives the rgb triplets and the lookup by
 * Chinese character from them.
 */
import { hexToRgb } from './hexToRgb.ts'

export const wuxingHex = {
  jin: '#8c8360',
  mu: '#5c7d69',
  shui: '#466675',
  huo: '#c26a2b',
  tu: '#a66f38',
} as const

export type WuxingKey = keyof typeof wuxingHex

/**
 * For huo, '#c26a2b' becomes '194,106,43'.
 */
const triplet = (key: WuxingKey) => hexToRgb(wuxingHex[key]).join(',')

export const wuxingRgb: Record<WuxingKey, string> = {
  jin: triplet('jin'),
  mu: triplet('mu'),
  shui: triplet('shui'),
  huo: triplet('huo'),
  tu: triplet('tu'),
}

export const wuxingHexByHanzi = {
  金: wuxingHex.jin,
  木: wuxingHex.mu,
  水: wuxingHex.shui,
  火: wuxingHex.huo,
  土: wuxingHex.tu,
} as const
