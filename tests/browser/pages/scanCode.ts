import type { Page } from '@playwright/test'
import jsQR from 'jsqr'

interface Square {
  x: number
  y: number
  size: number
}

/** Where a poster has its code. */
export const POSTER_CODE: Square = { x: 751, y: 1250, size: 200 }

/** The reader takes one look, and round dots of some sizes escape it. A camera comes closer until it can read. */
const LOOKS_PX = [400, 300, 500, 240, 640]

/** What a phone reads from the code in a PNG. */
export async function scanCode(page: Page, picture: Buffer, square: Square) {
  const data = picture.toString('base64')
  for (const side of LOOKS_PX) {
    const pixels = await page.evaluate(readPixels, { ...square, data, side })
    const code = jsQR(Uint8ClampedArray.from(pixels), side, side)
    if (code) return code.data
  }
}

async function readPixels({ data, x, y, size, side }: Square & { data: string; side: number }) {
  const image = new Image()
  image.src = `data:image/png;base64,${data}`
  await image.decode()
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = side
  const context = canvas.getContext('2d')
  context?.drawImage(image, x, y, size, size, 0, 0, side, side)
  return Array.from(context?.getImageData(0, 0, side, side).data ?? [])
}
