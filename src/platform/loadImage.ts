import { clock } from '@/shared/clock.ts'

const PATIENCE_MS = 30_000

/** Loads a picture that is to be drawn on a canvas. */
export function loadImage(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    const fail = () => reject(new Error(`The picture at ${url} didn't load`))
    // Without it the canvas may not be read again.
    image.crossOrigin = 'anonymous'
    image.onload = () => resolve(image)
    image.onerror = fail
    image.src = url
    // A line that hangs reports no error. What arrives later is there for the next try.
    clock.after(PATIENCE_MS, fail)
  })
}
