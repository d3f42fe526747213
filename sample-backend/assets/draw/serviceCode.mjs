/*
 * Turns a fixed service address into a 200 by 200 QR picture, joining the dark cells into a single
 * path scaled to fit.
 */
import { encode } from 'uqr'
import { INK, picture } from './ink.mjs'

export function serviceCode() {
  const { data, size } = encode('https://tavik.example/service', { ecc: 'M', border: 2 })
  const cells = data.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : '')))
  return picture(200, 200, `<rect width="200" height="200" fill="#fff"/><path transform="scale(${200 / size})" d="${cells.join('')}" fill="${INK}" shape-rendering="crispEdges"/>`)
}
