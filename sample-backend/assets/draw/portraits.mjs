/*
 * Composes the pictures of people: avatars, the intro illustrations and the two sample photos. The
 * helpers return pieces of SVG as strings, which are joined with `+` and handed to `picture`
 * together with the size of the canvas. SVG paints in document order, so what comes later in a sum
 * covers what came before; scenery therefore stands first and the person after it. Coordinates are
 * absolute within the canvas of that picture.
 */
import { CINNABAR, DAI, INK, picture, range, seal, stroke, wash } from './ink.mjs'
import { bamboo, moon, pine, plum, ripples, willow } from './nature.mjs'
import { man, master, palm, standing, woman } from './people.mjs'

/**
 * Side of the three square avatars. The positions in their drawings are plain numbers measured for
 * 240, so a new value here would move the frame but not the figures.
 */
const SIZE = 240

/**
 * From back to front: hills, moon, pine, master. Moving `master` forward in the sum would put the
 * pine's strokes over him.
 */
export const masterAvatar = () =>
  picture(
    SIZE,
    SIZE,
    range({ width: SIZE, top: 62, height: 60, depth: 60, seed: 12, color: DAI, strength: 0.28, peaks: 2 }) +
      moon(178, 62, 22, { color: '#f6dfb9' }) +
      pine(30, 232, 150, { seed: 4, opacity: 0.35, lean: 0.9 }) +
      master(122, 246, 40),
    { background: '#ece9e2' },
  )

export const femaleAvatar = () =>
  picture(
    SIZE,
    SIZE,
    wash(130, 90, 95, 80, '#e6c9b1', 0.55) + plum([[-6, 60], [50, 44], [104, 58], [150, 26]], 150, { count: 11 }) + woman(122, 248, 40),
    { background: '#f3ebe2' },
  )

export const maleAvatar = () =>
  picture(SIZE, SIZE, wash(120, 96, 95, 80, '#b9c7c9', 0.55) + bamboo(206, 236, 210, { opacity: 0.45 }) + man(118, 248, 40), {
    background: '#e9ecea',
  })

/** Two people to choose from, the woman in front on the left. The client writes 女 and 男 below their feet. */
export function genderIllustration() {
  // `standing` gets the function `man` or `woman` itself, not a drawn piece, followed by position,
  // size and colours. The woman comes last and about 90 units lower than the man (314 against
  // 224), which puts her in front. The strokes near 227 and 317 are the ground under the two, so
  // they must move along with the figures.
  return picture(
    312,
    354,
    wash(100, 214, 62, 104, '#e9c8ae', 0.5) +
      wash(240, 126, 60, 92, '#b6c6c9', 0.55) +
      willow(26, 300, 230, { opacity: 0.3 }) +
      bamboo(286, 222, 196, { opacity: 0.35, stalks: 1 }) +
      stroke([[184, 227], [230, 224], [270, 229], [306, 225]], 7, { color: INK, opacity: 0.16 }) +
      stroke([[26, 317], [84, 313], [130, 319], [178, 314]], 7, { color: INK, opacity: 0.16 }) +
      ripples(246, 300, 110, 3, { gap: 0.08, opacity: 0.3 }) +
      standing(man, 242, 224, 19, { color: '#5d7078' }) +
      standing(woman, 102, 314, 19.5, { color: '#c98a63', sash: '#8f3f1c' }),
    { density: 2 },
  )
}

/** The teacher at his table, his likeness drawn in one ring of ink. */
export const introMaster = () =>
  picture(
    280,
    354,
    wash(140, 160, 112, 116, '#e6ded0', 0.9) +
      stroke([[92, 52], [196, 40], [250, 130], [226, 236], [138, 268], [48, 226], [30, 130], [84, 60]], 15, { opacity: 0.75, press: 0.04, lift: 0.7 }) +
      pine(226, 262, 130, { seed: 9, lean: -0.7, opacity: 0.45 }) +
      master(140, 282, 42) +
      `<rect x="24" y="278" width="232" height="15" rx="4" fill="#7d4a24"/><path d="M46 293l-8 46M234 293l8 46" stroke="#5f3517" stroke-width="9"/>` +
      `<path d="M176 262h34l-4 15h-26z" fill="#5d7078"/>${stroke([[193, 258], [188, 246], [197, 234], [190, 222]], 4, { color: '#8c969c', opacity: 0.6 })}` +
      `<path d="M60 270q26-8 50 0v8q-26-7-50 0z" fill="#fbf6ec" stroke="#d6bfa3"/>`,
    { density: 2 },
  )

/** Stand-ins for the photos of a face and a palm reading. */
export const facePhoto = () => picture(600, 800, wash(300, 340, 260, 300, '#d9dfdc', 0.9) + man(300, 812, 142), { background: '#eceae5', scale: 2 })
/**
 * Same frame and scale as the face, so the two samples have equal dimensions; the hand replaces
 * the figure.
 */
export const palmPhoto = () => picture(600, 800, wash(300, 420, 260, 320, '#dccdbb', 0.9) + palm(290, 470, 230), { background: '#efe9e1', scale: 2 })
