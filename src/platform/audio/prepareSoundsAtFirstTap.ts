import { audioPlayer } from './audioPlayer.ts'
import { chatSounds } from './chatSounds.ts'

/** Safari plays a sound that comes long after the last tap only if its element was loaded under one. */
export function prepareSoundsAtFirstTap() {
  const prepare = () => {
    audioPlayer.prepare()
    chatSounds.prepare()
  }
  window.addEventListener('click', prepare, { once: true, capture: true })
  return () => window.removeEventListener('click', prepare, { capture: true })
}
