import { encode } from 'uqr'
import { utf8Encode } from '@/shared/utf8Encode.ts'

/** Which modules of a QR code are dark: rows from the top, each from the left. */
export type QrModules = readonly (readonly boolean[])[]

/** How much of a code may be hidden or damaged: M 15 %, Q 25 %, H 30 %. */
type QrLevel = 'M' | 'Q' | 'H'

/** Throws when the text is too long for any code. */
export const encodeQr = (text: string, level: QrLevel): QrModules =>
  encode([...utf8Encode(text)], { ecc: level, border: 0 }).data

/** Null where there is no text, or no code for it: a page then goes without. */
export function buildQrMatrix(text?: string | null): QrModules | null {
  if (!text) return null
  try {
    return encodeQr(text, 'M')
  } catch (error) {
    console.warn('[goods-qr] buildQrMatrix 失败,兜底不渲二维码', error)
    return null
  }
}
