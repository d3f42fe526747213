import { CINNABAR, DAI, INK, PAPER, picture, range, shape, wash } from './ink.mjs'
import { bamboo, birds, boat, cloud, moon, pine, plum, ripples } from './nature.mjs'

/** Lies faintly behind the splash, the login and the ask page. */
export function splashMountains() {
  const [w, h] = [750, 1624]
  return picture(
    w,
    h,
    moon(540, 330, 62, { color: '#efd9b8' }) +
      birds(180, 420, 26, 4) +
      range({ width: w, top: 520, height: 250, depth: 200, seed: 11, color: DAI, strength: 0.3, peaks: 2 }) +
      cloud(220, 780, 520, { color: PAPER }) +
      range({ width: w, top: 730, height: 260, depth: 230, seed: 23, color: DAI, strength: 0.5, peaks: 2.4 }) +
      cloud(560, 1000, 560, { color: PAPER }) +
      range({ width: w, top: 960, height: 230, depth: 240, seed: 31, color: INK, strength: 0.65, peaks: 1.7 }) +
      shape([[-20, 1290], [10, 1216], [90, 1200], [190, 1212], [262, 1236], [330, 1262], [300, 1300]], { fill: '#8f8a83', opacity: 0.9 }) +
      pine(128, 1215, 210, { seed: 6, lean: 0.8 }) +
      pine(210, 1235, 130, { seed: 8, lean: -0.4 }) +
      wash(375, 1330, 420, 60, PAPER, 0.95) +
      ripples(430, 1286, 420, 3, { gap: 0.07 }) +
      boat(470, 1291, 110) +
      wash(470, 1334, 70, 8, CINNABAR, 0.12),
    { background: PAPER, scale: 2 },
  )
}

/** Behind the closing verse of a birth-chart report. */
export const verseBackground = () =>
  picture(
    900,
    480,
    wash(730, 120, 200, 120, '#f3ddc2', 0.8) +
      moon(750, 110, 42, { color: '#efc592' }) +
      range({ width: 900, top: 190, height: 110, depth: 120, seed: 11, color: DAI, strength: 0.22, peaks: 2.6 }) +
      range({ width: 900, top: 300, height: 80, depth: 110, seed: 23, color: DAI, strength: 0.3, peaks: 2.2 }) +
      plum([[-10, 70], [70, 52], [130, 76], [210, 40]], 190, { count: 11 }) +
      ripples(620, 430, 360, 3, { gap: 0.04, opacity: 0.3 }),
    { background: '#fbf7f0', scale: 1.4 },
  )

/** The right side of the personality card shows this; the left half lies under a veil. */
export const personaBackground = gender =>
  picture(
    750,
    900,
    gender === 'female'
      ? wash(590, 300, 260, 260, '#f0d6c2', 0.9) +
          plum([[770, 90], [660, 130], [560, 230], [430, 250]], 420, { count: 24 }) +
          range({ width: 750, top: 560, height: 120, depth: 190, seed: 23, color: '#b98c74', strength: 0.3 }) +
          plum([[770, 640], [690, 610], [620, 650], [540, 630]], 260, { count: 9, seed: 12 })
      : wash(590, 300, 260, 260, '#cfdcda', 0.9) +
          range({ width: 750, top: 330, height: 190, depth: 230, seed: 11, color: DAI, strength: 0.35, peaks: 2 }) +
          bamboo(630, 900, 820, { opacity: 0.55 }) +
          birds(430, 180, 30, 3),
    { background: gender === 'female' ? '#fbf4ee' : '#f3f5f2', scale: 1.6 },
  )

/** The band at the top of the home page; its left edge and foot fade into the page. */
export const homeLeaves = () =>
  picture(
    375,
    284,
    wash(270, 90, 120, 90, '#f0dcc4', 0.75) +
      moon(286, 66, 22, { color: '#efc592' }) +
      range({ width: 375, top: 100, height: 60, depth: 90, seed: 31, color: DAI, strength: 0.3, peaks: 2.2 }) +
      bamboo(338, 250, 250, { opacity: 0.5, color: '#6d8a70' }) +
      birds(176, 74, 12, 3),
    { background: PAPER, scale: 0.8, density: 2 },
  )

/** Pale strokes over the lacquer card of the topics. Its text runs over the moon, which is dim enough for white. */
export const topicLayer = () =>
  picture(
    343,
    132,
    wash(290, 30, 60, 36, '#d9a95c', 0.3) +
      moon(296, 34, 15, { color: '#b98d4e', opacity: 0.6 }) +
      range({ width: 343, top: 52, height: 34, depth: 46, seed: 23, color: '#f0e6d6', strength: 0.22, peaks: 2.6 }) +
      range({ width: 343, top: 86, height: 22, depth: 30, seed: 11, color: '#f0e6d6', strength: 0.26, peaks: 2 }),
    { scale: 0.6, density: 2 },
  )
