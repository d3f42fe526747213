/** Asks for the microphone until it has been allowed once. Rejects when it may not be used. */
export function createMicPermission(): () => Promise<void> {
  let isGranted = false
  let probe: Promise<void> | null = null

  async function openOnce() {
    if (typeof navigator.mediaDevices?.getUserMedia !== 'function') {
      throw new Error('[mic-permission/shell] 麦克风权限 API 不可用')
    }
    const microphone = await navigator.mediaDevices.getUserMedia({ audio: true })
    for (const track of microphone.getTracks()) track.stop()
    isGranted = true
  }

  return function ensureShellMicPermission() {
    if (isGranted) return Promise.resolve()
    // Several quick presses ask one question.
    probe ??= openOnce().finally(() => {
      probe = null
    })
    return probe
  }
}
