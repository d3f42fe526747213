/*
 * Draws the share poster of a persona and its small round-signed thumbnail, both from one table.
 * An entry of PERSONAS is a tuple read by position: seven strings, then a function that builds the
 * scenery. `poster` unpacks the whole tuple and stacks scenery, figure and a text band;
 * `posterThumb` takes just the sign and the two colours. Reordering the tuple means changing both
 * destructurings.
 */
import { brushText, CINNABAR, DAI, dot, INK, picture, range, seal, serifText, stroke, wash } from './ink.mjs'
import { bamboo, birds, cloud, moon, pine, plum, ripples, sun } from './nature.mjs'
import { trigramRing } from './objects.mjs'
import { man, standing, woman } from './people.mjs'

/**
 * Canvas of the full poster. Scenery in PERSONAS and the positions in `poster` are given in these
 * units.
 */
const [W, H] = [1024, 1536]
/**
 * Two ridges, the lower one stronger by 0.15 so that it seems nearer: a strength of 0.35 draws the
 * far ridge at 0.35 and the near one at 0.5.
 */
const hills = (color, strength = 0.45) =>
  range({ width: W, top: 430, height: 170, depth: 190, seed: 23, color, strength, peaks: 2.4 }) + range({ width: W, top: 700, height: 120, depth: 170, seed: 31, color, strength: strength + 0.15, peaks: 1.9 })

/** The eight characters: sign, nature, nickname, code, motto, colours and what surrounds them. */
export const PERSONAS = {
  'qiantian-mandianren': ['乾', '天', '满电人', 'FULL-E', '电量常满，方向自明', '#f6ead6', '#b98342', () => sun(770, 330, 110) + hills('#b98342', 0.35) + cloud(250, 420, 380, { opacity: 0.7 })],
  'duize-renjianzuiti': ['兑', '泽', '人间嘴替', 'MOUTH-MVP', '话到嘴边，句句说中', '#e9efec', '#5f8290', () => moon(760, 320, 80) + hills('#7d9a94', 0.35) + ripples(512, 960, 900, 5, { gap: 0.04 })],
  'lihuo-redusanfenzhong': ['离', '火', '热度三分钟', '3MIN-er', '一点就亮，亮过就好', '#f9e6d7', '#c26011', () => sun(512, 470, 210, { opacity: 0.5 }) + hills('#c26011', 0.3) + birds(690, 300, 40, 4)],
  'zhenlei-mayafashengqi': ['震', '雷', '妈呀发生器', 'MA-YA', '动静不小，心肠不坏', '#e9ebe6', '#5c7d69', () => hills('#5c7d69', 0.4) + stroke([[770, 380], [700, 500], [790, 525], [710, 690]], 24, { color: '#d9a95c' }) + cloud(740, 350, 480, { color: '#b3beb8', opacity: 0.95 })],
  'xunfeng-chiguatepaiyuan': ['巽', '风', '吃瓜特派员', 'GUA-FI', '风声一到，我也刚到', '#ebf0e6', '#5c7d69', () => [350, 430, 510].map((y, i) => stroke([[80 + i * 60, y], [380, y - 50], [640, y + 30], [960 - i * 40, y - 40]], 12, { color: DAI, opacity: 0.3 })).join('') + hills('#6d8a70', 0.35) + bamboo(870, 1090, 640, { opacity: 0.5 })],
  'kanshui-neihaodashi': ['坎', '水', '内耗大师', 'NEI-HOW', '心里有水，水里有月', '#e4ebee', '#466675', () => moon(740, 330, 96) + hills('#466675', 0.35) + ripples(512, 930, 980, 7, { gap: 0.035, color: '#466675' })],
  'genshan-yidubuhui': ['艮', '山', '已读不回', 'SEEN-er', '山不开口，都看在眼里', '#efece6', '#66625e', () => range({ width: W, top: 260, height: 300, depth: 260, seed: 11, color: DAI, strength: 0.45, peaks: 1.6 }) + hills(INK, 0.35) + pine(900, 1040, 360, { seed: 5, lean: -0.6, opacity: 0.7 })],
  'kundi-tuntunshu': ['坤', '地', '囤囤鼠', '1-TUN', '厚土能藏，来者不慌', '#f3ead9', '#a66f38', () => moon(640, 350, 80) + hills('#a66f38', 0.35) + bamboo(150, 1080, 560, { opacity: 0.4 }) + plum([[1030, 330], [930, 345], [850, 420], [770, 415]], 260, { count: 12 })],
}

/** Name, age and the code are written into the free places below the figure. */
export function poster(slug, gender) {
  // An unknown slug has no tuple and makes this line throw. `scene` is still a function here,
  // which lets the table load without drawing any scenery.
  const [sign, nature, nickname, code, motto, paper, accent, scene] = PERSONAS[slug]
  // Clothes take the accent colour with two exceptions: the man swaps '#66625e' for '#6f767a', the
  // woman '#c26011' for '#c9703a'. The match is on the exact string, so editing such an accent in
  // PERSONAS silently ends its exception.
  const person = gender === 'male' ? standing(man, 512, 1100, 56, { color: accent === '#66625e' ? '#6f767a' : accent }) : standing(woman, 512, 1100, 56, { color: accent === '#c26011' ? '#c9703a' : accent, sash: '#8f3f1c' })
  // A label with a line beneath it for the value to be written on. The line reaches 104 to either
  // side of x: for 334 it runs from 230 to 438.
  const field = (x, label) => serifText(x, 1172, 22, label, { color: '#8c6f55', spacing: 12 }) + stroke([[x - 104, 1231], [x, 1228], [x + 104, 1232]], 3, { color: '#8c6f55', opacity: 0.8, filter: '' })
  // Order matters. The opaque band from y 1122 down, 414 high, hides whatever scenery reaches
  // below the figure's feet at 1100, so it must follow the scene and precede the lettering. The
  // white square at 751, 1250 is left empty for the code; text and seal stay to its left. The
  // frame is drawn last, 26 in from the edges.
  return picture(
    W,
    H,
    `${scene()}${wash(512, 1080, 420, 46, paper, 0.95)}${stroke([[230, 1104], [430, 1096], [620, 1108], [800, 1098]], 22, { opacity: 0.2 })}${person}
    <rect y="1122" width="${W}" height="${H - 1122}" fill="#fdfaf4"/><path d="M0 1122h${W}" stroke="${accent}" stroke-opacity=".5" stroke-width="2"/>
    ${brushText(84, 190, 112, nickname, { anchor: 'start', spacing: 8 })}${serifText(90, 246, 34, code, { anchor: 'start', color: accent, spacing: 6, weight: 700 })}
    ${trigramRing(902, 150, 72, accent, 6)}${brushText(902, 172, 58, sign, { color: accent })}
    ${field(334, '姓名')}${field(823, '年岁')}
    ${brushText(84, 1352, 58, `${sign}${nature}之人`, { anchor: 'start', color: CINNABAR, spacing: 6 })}${serifText(88, 1408, 28, motto, { anchor: 'start', color: '#4a3a2c', spacing: 3 })}
    ${serifText(88, 1470, 20, '塔维明途 · 本命画卷', { anchor: 'start', color: '#a08d78', spacing: 4 })}${seal(636, 1310, 64, '塔维')}
    <rect x="751" y="1250" width="200" height="200" rx="6" fill="#ffffff" stroke="#e0d0ba" stroke-width="2"/>
    <rect x="26" y="26" width="${W - 52}" height="${H - 52}" fill="none" stroke="${accent}" stroke-opacity=".45" stroke-width="3"/>`,
    { background: paper, scale: 2 },
  )
}

/**
 * Has its own 44 by 44 layout instead of shrinking the poster, whose lettering would be unreadable
 * at that size.
 */
export const posterThumb = (slug, gender) => {
  // The gaps skip nature, nickname, code and motto, leaving the entries at 0, 5 and 6.
  const [sign, , , , , paper, accent] = PERSONAS[slug]
  // The accent is used as it is; the colour exceptions of `poster` do not apply here.
  const bust = gender === 'male' ? man(26, 47, 7.6, { color: accent }) : woman(26, 47, 7.6, { color: accent })
  // The sign sits in light ink on a dot of the accent colour, painted after the bust so that it
  // stays in front.
  return picture(44, 44, `${bust}${dot(34, 9, 8, { fill: accent })}${brushText(34, 12.4, 10, sign, { color: '#fdfaf4' })}`, { background: paper, scale: 0.12, density: 3 })
}
