import type { BuildSettings } from './BuildSettings.ts'

declare const __TAVIK_SETTINGS__: BuildSettings

/** The settings of this build; the build tool writes them in. */
export const settings: BuildSettings = __TAVIK_SETTINGS__
