const vibrate = (ms: number) => {
  navigator.vibrate?.(ms)
}

/** Something has landed. */
export const vibrateLong = () => vibrate(400)

/** A knock that the hand feels once. */
export const vibrateShort = () => vibrate(20)
