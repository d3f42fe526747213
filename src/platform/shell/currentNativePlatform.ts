export type NativePlatform = 'android' | 'ios' | 'web'

interface ShellWindow {
  androidBridge?: unknown
  webkit?: { messageHandlers?: { bridge?: unknown } }
}

/** The phone shell's runtime answers the same, but costs a download that a plain browser can do without. */
export function currentNativePlatform(): NativePlatform {
  const { androidBridge, webkit } = window as ShellWindow
  if (androidBridge) return 'android'
  return webkit?.messageHandlers?.bridge ? 'ios' : 'web'
}
