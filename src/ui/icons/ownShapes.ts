/*
 * Holds the line icons drawn for this app, as bare shapes on the 24-unit grid. Outlines leave
 * colour and width to the outer tag, while filled parts carry COLOR_SLOT, which drawLineIcon
 * replaces with the colour.
 */
import { COLOR_SLOT } from './drawLineIcon.ts'

/**
 * Only the first "/>" is replaced, so pass one self-closing element at a time. stroke="none" keeps
 * the outer stroke from thickening the filled shape.
 */
const filled = (shape: string) => shape.replace('/>', ` fill="${COLOR_SLOT}" stroke="none"/>`)

const bar = (x: number) => filled(`<rect x="${x}" y="12.5" width="3.4" height="8.5" rx="1.4"/>`)
const dot = (x: number) => filled(`<circle cx="${x}" cy="12" r="1.7"/>`)

/**
 * Each bar is 3.4 wide and centred below its stroke: 2.5 + 1.7 = 4.2, and so on to 18.1 + 1.7 =
 * 19.8.
 */
export const baziLine = `<path d="M4.2 3.5v5M9.4 3.5v5M14.6 3.5v5M19.8 3.5v5"/>${[2.5, 7.7, 12.9, 18.1].map(bar).join('')}`
export const zhanbuLine = '<path d="M4 4.5h16M4 9.5h5.8M14.2 9.5H20M4 14.5h16M4 19.5h5.8M14.2 19.5H20"/>'
export const cemingLine =
  '<path d="M3.5 5.5h7M3.5 11h4.5M3.5 20h17M20.5 3.5 15.9 9"/><path d="M13.9 9.3c1.9-.9 4 .8 3.5 2.9-.5 2.2-3.2 3.6-6.4 3.6 1.3-1.5 1.1-2.7 1.5-4.2.2-1 .7-1.9 1.4-2.3Z"/>'
export const hepanLine = '<circle cx="8.8" cy="12" r="6.3"/><circle cx="15.2" cy="12" r="6.3"/>'
export const coin = '<circle cx="12" cy="12" r="9"/><path d="M8.8 8.8h6.4v6.4H8.8z"/>'
export const lotus =
  '<path d="M12 4c2.5 2.4 3.7 5.2 3.7 8S14.5 17.8 12 19.5C9.5 17.8 8.3 14.8 8.3 12S9.5 6.4 12 4Z"/><path d="M8.5 9.7C7.2 8.8 5.7 8.2 4.2 8.2c-.3 5.3 2.6 9.8 7.8 11.3 5.2-1.5 8.1-6 7.8-11.3-1.5 0-3 .6-4.3 1.5"/><path d="M4.7 12.8c-1 .1-1.9.4-2.7.9 1.7 3.8 5.3 5.8 10 5.8s8.3-2 10-5.8c-.8-.5-1.7-.8-2.7-.9"/>'
export const caretUp = '<path d="m12 8.5 5 6.5H7z"/>'
export const caretDown = '<path d="M12 15.5 7 9h10z"/>'
export const shortMenu = '<path d="M4 8h16M4 16h10"/>'
/**
 * The arc closes the right half of the circle, which is filled.
 */
export const theme = `<circle cx="12" cy="12" r="9"/>${filled('<path d="M12 3a9 9 0 0 1 0 18z"/>')}`
export const play = `<circle cx="12" cy="12" r="9"/>${filled('<path d="M10 8.7v6.6a.6.6 0 0 0 .9.5l5.3-3.3a.6.6 0 0 0 0-1l-5.3-3.3a.6.6 0 0 0-.9.5z"/>')}`
export const stop = `<circle cx="12" cy="12" r="9"/>${filled('<rect x="8.7" y="8.7" width="6.6" height="6.6" rx="1.2"/>')}`
/**
 * Seven units apart, with the middle dot at the centre of the grid.
 */
export const more = [5, 12, 19].map(dot).join('')
