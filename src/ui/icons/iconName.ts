import { ART_ICON_LINE_ALIASES, type ArtIconName, isArtIcon } from './artIcons.ts'
import { iconRegistry, type LineIconName } from './iconRegistry.ts'

export type IconName = LineIconName | ArtIconName

/** Test names that come from the server with this before drawing them. */
export const isIconName = (value: unknown): value is IconName =>
  isArtIcon(value) || (typeof value === 'string' && Object.hasOwn(iconRegistry, value))

export const iconAliasFor = (name: IconName): LineIconName =>
  isArtIcon(name) ? ART_ICON_LINE_ALIASES[name] : name
