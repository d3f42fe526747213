import { joltDetector } from './joltDetector.ts'

const SHAKE = { threshold: 6, restMs: 600 }
const AGITATION = { threshold: 3, restMs: 90 }

/** Not every browser can be asked for permission. */
type MotionEventType = typeof DeviceMotionEvent & { requestPermission?(): Promise<string> }

const motionEventType = () =>
  typeof DeviceMotionEvent === 'undefined' ? null : (DeviceMotionEvent as MotionEventType)

let stopListening = () => {}

/** Feels the phone being shaken, for one screen at a time. */
export const deviceMotionShake = {
  isSupported: () => motionEventType() !== null,

  /** Whether the system would put a question to the user, which it only does while a finger is on the glass. */
  async requiresUserGesture(): Promise<boolean> {
    if (!motionEventType()?.requestPermission) return false
    // Newer browsers take the request as well, although they allow motion to everybody.
    const permission = await navigator.permissions
      ?.query({ name: 'accelerometer' as PermissionName })
      .catch(() => null)
    return permission?.state !== 'granted'
  },

  async requestPermission(): Promise<boolean> {
    const type = motionEventType()
    if (!type?.requestPermission) return type !== null
    return type.requestPermission().then(
      answer => answer === 'granted',
      () => false,
    )
  },

  /** `onAgitation` tells of every small jolt in between. */
  start(onShake: () => void, onAgitation?: () => void) {
    stopListening()
    const isShake = joltDetector(SHAKE)
    const isAgitation = joltDetector(AGITATION)

    function handleMotion({ accelerationIncludingGravity: force, timeStamp }: DeviceMotionEvent) {
      if (!force) return
      const magnitude = Math.hypot(force.x ?? 0, force.y ?? 0, force.z ?? 0)
      if (isAgitation(magnitude, timeStamp)) onAgitation?.()
      if (isShake(magnitude, timeStamp)) onShake()
    }

    window.addEventListener('devicemotion', handleMotion)
    stopListening = () => window.removeEventListener('devicemotion', handleMotion)
  },

  stop: () => stopListening(),
}
