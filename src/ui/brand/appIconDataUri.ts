import { svgDataUri } from '../icons/svgDataUri.ts'

/** The emblem alone, on nothing. */
export const APP_ICON_DATA_URI = svgDataUri(
  [
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 108 108" width="108" height="108" role="img" aria-label="塔维">',
    '<linearGradient id="o" gradientUnits="userSpaceOnUse" x1="45.892" y1="83.236" x2="62.108" y2="24.764">',
    '<stop offset="0" stop-color="#ed7f48"/><stop offset="1" stop-color="#ffc462"/></linearGradient>',
    '<linearGradient id="d" gradientUnits="userSpaceOnUse" x1="30.589" y1="73.299" x2="77.411" y2="34.701">',
    '<stop offset="0" stop-color="#232328"/><stop offset="1" stop-color="#444449"/></linearGradient>',
    '<circle cx="54" cy="54" r="21.4535" fill="url(#o)"/>',
    '<path d="M35.402 60.0462A11.2192 11.2192 0 0 1 54.6019 53.2583A9.1668 9.1668 0 1 0 67.848 40.1915A19.5561 19.5561 0 0 0 35.402 60.0462Z" fill="url(#d)"/>',
    '</svg>',
  ].join(''),
)
