/*
 * Turns the token tables into a Tailwind plugin. The tables are first merated by kind, then
 * flattened into one set of custom properties, which addBase writes on :root and on the default
 * theme's class. The theme half refers back to those properties for colours, fonts, gradients and
 * radii, so overriding a property restyles their utilities, while shadows and spacing are copied
 * in as plain values. Where keys meet in a merge, the later spread wins.
 */
import plugin from 'tailwindcss/plugin'
import { colorTokens } from './colorTokens.ts'
import { effectTokens, elevationTokens } from './elevationTokens.ts'
import { type ExtraToken, extraTokens } from './extraTokens.ts'
import { fontTokens } from './fontTokens.ts'
import { hexToRgb } from './hexToRgb.ts'
import { roundedTokens } from './roundedTokens.ts'
import { slotTokens } from './slotTokens.ts'
import { spacingTokens } from './spacingTokens.ts'
import { defaultThemeName } from './themeNames.ts'

type Table = Record<string, string>

/**
 * Builds a new table entry by entry: name makes the new key, and value receives the old key with
 * its value.
 */
const mapTable = (
  table: object,
  name: (key: string) => string,
  value: (key: string, own: string) => string,
) => Object.fromEntries(Object.entries(table).map(([key, own]) => [name(key), value(key, own)])) as Table

const same = (key: string) => key
const property = (key: string) => `var(--${key})`
const ownValue = (_key: string, own: string) => own

/**
 * The entries of colorTokens are objects, so the callback fetches hex by key and ignores the value
 * it is handed.
 */
const colors = {
  ...mapTable(colorTokens, same, key => colorTokens[key as keyof typeof colorTokens].hex),
  ...slotTokens.colors,
}
const rounded = { ...roundedTokens, ...slotTokens.rounded }

// 'none' can't stand in a list of shadows, and the utility always writes a list.
const elevation = mapTable(elevationTokens, same, (_key, own) => (own === 'none' ? '0 0 #0000' : own))
/**
 * The prefix brings the slot shadows in line with the keys of elevationTokens: paper becomes
 * shadow-paper.
 */
const shadows = { ...elevation, ...mapTable(slotTokens.shadows, key => `shadow-${key}`, ownValue) }

/**
 * Each colour appears twice, as hex and as a triplet for use inside rgba(): report-accent,
 * '#bd6c32', also gives --report-accent-rgb with 189, 108, 50. A colour that isn't six-digit hex
 * would break its triplet.
 */
const properties: Table = {
  ...colors,
  ...mapTable(
    colors,
    key => `${key}-rgb`,
    (_key, hex) => hexToRgb(hex).join(', '),
  ),
  ...fontTokens,
  ...mapTable(rounded, key => `r-${key}`, ownValue),
  ...shadows,
  ...effectTokens,
  ...extraTokens,
}

const extrasWhere = (test: (value: string) => boolean) =>
  (Object.keys(extraTokens) as ExtraToken[]).filter(key => test(extraTokens[key]))
const propertiesOf = (keys: string[]) => Object.fromEntries(keys.map(key => [key, property(key)]))

/**
 * The pattern must match the whole value, so a gradient that contains rgba() isn't taken for a
 * colour.
 */
const colorExtras = extrasWhere(value => /^(#\w+|rgba\([^)]*\)|transparent)$/.test(value))
const gradientExtras = extrasWhere(value => /^(linear|radial)-gradient/.test(value))
/**
 * Shadows are told by the prefix of their key, which the theme cuts off again for the utility's
 * name.
 */
const shadowExtras = Object.entries(extraTokens).filter(([key]) => key.startsWith('sh-'))

/** Publishes the token tables as custom properties and as the theme behind the utility classes. */
export default plugin(
  ({ addBase }) => {
    addBase({ [`:root, .tv-theme-${defaultThemeName}`]: mapTable(properties, key => `--${key}`, ownValue) })
  },
  {
    theme: {
      extend: {
        colors: { ...propertiesOf(Object.keys(colors)), ...propertiesOf(colorExtras) },
        backgroundColor: slotTokens.surfaces,
        backgroundImage: propertiesOf(gradientExtras),
        fontFamily: { ...mapTable(fontTokens, key => key.slice(2), property), ...slotTokens.faces },
        borderRadius: mapTable(rounded, same, key => `var(--r-${key})`),
        boxShadow: {
          ...mapTable(Object.fromEntries(shadowExtras), key => key.replace('sh-', ''), ownValue),
          ...mapTable(shadows, key => key.replace('shadow-', ''), ownValue),
        },
        fontSize: slotTokens.texts,
        letterSpacing: slotTokens.tracking,
        spacing: { ...mapTable(spacingTokens, same, ownValue), ...slotTokens.sizes },
      },
    },
  },
)
