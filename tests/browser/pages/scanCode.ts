import type { Page } from '@playwright/test'
import jsQR from 'jsqr'

interface Square {
  x: number
  y: number
  size: number
}

/** Where a poster has its code. */
export const POSTER_CODE: Square = { x: 751, y: 1250, size: 200 }

/** What a phone reads from the code in a PNG. The reader misses round dots that are drawn much smaller or larger. */
export async function scanCode(page: Page, picture: Buffer, { x, y, size }: Square) {
  const side = 400
  const pixels = await page.evaluate(
    async ({ data, x, y, size, side }) => {
      const image = new Image()
      image.src = `data:image/png;base64,${data}`
      await image.decode()
      const canvas = document.createElement('canvas')
      canvas.width = canvas.height = side
      const context = canvas.getContext('2d')
      context?.drawImage(image, x, y, size, size, 0, 0, side, side)
      return Array.from(context?.getImageData(0, 0, side, side).data ?? [])
    },
    { data: picture.toString('base64'), x, y, size, side },
  )
  return jsQR(Uint8ClampedArray.from(pixels), side, side)?.data
}
