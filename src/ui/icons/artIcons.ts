/*
 * Names the art icons, recognises them at run time and gives their pictures as data addresses. The
 * list of names drives the type, the lookup set and the table of addresses.
 */
import { artIconSvgs } from './artIconSvgs.ts'
import type { LineIconName } from './iconRegistry.ts'
import { svgDataUri } from './svgDataUri.ts'

export const ART_ICON_NAMES = [
  'bazi',
  'zhanbu',
  'ceming',
  'hepan',
  'zeshi',
  'report-fill',
  'gift-fill',
] as const

export type ArtIconName = (typeof ART_ICON_NAMES)[number]

/**
 * Typed as unknown so that has() accepts a value of any type.
 */
const artNames: ReadonlySet<unknown> = new Set(ART_ICON_NAMES)

export const isArtIcon = (value: unknown): value is ArtIconName => artNames.has(value)

/** The line icon that stands in where a drawing in one colour is needed. */
export const ART_ICON_LINE_ALIASES = {
  bazi: 'bazi-line',
  zhanbu: 'zhanbu-line',
  ceming: 'ceming-line',
  hepan: 'hepan-line',
  zeshi: 'zeshi-line',
  'report-fill': 'report',
  'gift-fill': 'gift',
} as const satisfies Record<ArtIconName, LineIconName>

/**
 * Encoded once at load. Object.fromEntries forgets the exact keys, hence the cast.
 */
export const artIconDataUris = Object.fromEntries(
  ART_ICON_NAMES.map(name => [name, svgDataUri(artIconSvgs[name])]),
) as Record<ArtIconName, string>

export const artIconDataUri = (name: unknown): string | undefined =>
  isArtIcon(name) ? artIconDataUris[name] : undefined
