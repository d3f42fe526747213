export const CLIENT_CAPABILITIES_HEADER = 'x-tv-client-capabilities'

export const CAPABILITY_GRAPHEME_TYPEWRITER = 'grapheme-typewriter-v1'
export const CAPABILITY_PROVISIONAL_LIFECYCLE = 'provisional-lifecycle-v1'
export const CLIENT_CAPABILITY_LIST = [
  CAPABILITY_GRAPHEME_TYPEWRITER,
  CAPABILITY_PROVISIONAL_LIFECYCLE,
] as const

/** The header's value, sent with every request that opens a chat stream. */
export const clientCapabilities = () => CLIENT_CAPABILITY_LIST.join(',')
