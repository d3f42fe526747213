/*
 * Pairs the path of a picture with the function that draws it, in one exported array. The plain
 * entries stand in the literal; the loops below push the families whose names follow a pattern.
 * They run while the module loads, so an importer gets the finished list. Nothing is drawn by
 * then: `draw` takes no arguments, and a function that needs one is wrapped in an arrow. The
 * optional `colors` stands on PNG paths alone.
 */
import { brandMark } from './brandMark.mjs'
import { dayPillar } from './dayPillars.mjs'
import { giftCover, introQuestions, introWisdom, reportCard, shareCover } from './emblems.mjs'
import { bracelet, censer, pendant, shakeIcon, shell, talisman, yangCoin, yinCoin } from './objects.mjs'
import { facePhoto, femaleAvatar, genderIllustration, introMaster, maleAvatar, masterAvatar, palmPhoto } from './portraits.mjs'
import { poster, posterThumb, PERSONAS } from './posters.mjs'
import { homeLeaves, personaBackground, splashMountains, topicLayer, verseBackground } from './scenes.mjs'
import { serviceCode } from './serviceCode.mjs'

/** Every picture that the client asks for, and who draws it. */
export const pictures = [
  { file: 'images/onboarding/splash-mountains.png', draw: splashMountains, colors: 96 },
  { file: 'images/onboarding/onboard-step1-illust.png', draw: introWisdom },
  { file: 'images/onboarding/onboard-step2-illust.png', draw: introMaster },
  { file: 'images/onboarding/onboard-step3-illust.png', draw: introQuestions },
  { file: 'images/onboarding/onboard-step4-illust.png', draw: genderIllustration, colors: 200 },
  { file: 'images/avatar/shixiong-ink-avatar.png', draw: masterAvatar },
  { file: 'images/avatar/default-user-female-avatar.png', draw: femaleAvatar },
  { file: 'images/avatar/default-user-male-avatar.png', draw: maleAvatar },
  // The file names are crossed on purpose: the client shows coin-yin.png as the yang face.
  { file: 'images/liuyao/coin-yin.png', draw: yangCoin },
  { file: 'images/liuyao/coin-yang.png', draw: yinCoin },
  { file: 'images/liuyao/shell-brass.png', draw: shell },
  { file: 'images/liuyao/censer-bagua.png', draw: censer },
  { file: 'images/liuyao/shake-icon.png', draw: shakeIcon, colors: 16 },
  { file: 'images/goods/fu.thumb.webp', draw: talisman },
  { file: 'images/goods/pai.thumb.webp', draw: pendant },
  { file: 'images/goods/chuan.thumb.webp', draw: bracelet },
  { file: 'images/samples/face.jpg', draw: facePhoto },
  { file: 'images/samples/palm.jpg', draw: palmPhoto },
  { file: 'images/share/share-cover.jpg', draw: shareCover },
  { file: 'images/mingshu/verse_bg_wide.jpg', draw: verseBackground },
  { file: 'images/mingshu/renge_bg_male.jpg', draw: () => personaBackground('male') },
  { file: 'images/mingshu/renge_bg_female.jpg', draw: () => personaBackground('female') },
  { file: 'images/scenery/leaf-bg-frame.png', draw: homeLeaves, colors: 96 },
  { file: 'images/scenery/topic-bg-layer.png', draw: topicLayer, colors: 64 },
  { file: 'images/app-info/service-account-qr.png', draw: serviceCode, colors: 4 },
  { file: 'images/app-info/logo-144x144.png', draw: () => brandMark(144) },
  { file: 'images/brand/tavik-logo-qr.png', draw: () => brandMark(120) },
]

// `const` gives each turn its own `type`, so the arrow still draws the right card when it is
// called later. 'bazi' becomes images/report-cards/bazi.thumb.webp.
for (const type of ['bazi', 'liuyao', 'hepan', 'zeshi', 'ceming'])
  pictures.push({ file: `images/report-cards/${type}.thumb.webp`, draw: () => reportCard(type) })
// The five types from above plus 'guanxiang' and 'multi', which have a gift cover but no report
// card here. A new type that needs both pictures must go into both lists.
for (const type of ['bazi', 'liuyao', 'hepan', 'zeshi', 'ceming', 'guanxiang', 'multi'])
  pictures.push({ file: `images/share/gift-share-cover-${type}.jpg`, draw: () => giftCover(type) })

// The keys of PERSONAS end up in the file names, so renaming a key moves its pictures. Eight keys,
// two genders and two formats make 32 entries.
for (const slug of Object.keys(PERSONAS)) {
  for (const gender of ['male', 'female']) {
    const name = `images/ceming-share/${slug}-${gender}-template`
    pictures.push({ file: `${name}.min.png`, draw: () => poster(slug, gender), colors: 64 })
    pictures.push({ file: `${name}.thumb.webp`, draw: () => posterThumb(slug, gender) })
  }
}

/**
 * Pads to two digits: 7 gives "07" and 60 stays "60".
 */
const two = number => String(number).padStart(2, '0')
// File numbers start at 1 but dayPillar counts from 0: index 0 goes to rizhu-01.png and index 59
// to rizhu-60.png. `let` keeps a separate index for each arrow.
for (let index = 0; index < 60; index++)
  pictures.push({ file: `images/mingshu/rizhu/rizhu-${two(index + 1)}.png`, draw: () => dayPillar(index), colors: 64 })
