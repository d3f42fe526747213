/*
 * Collects the markup of the line icons under the app's own names. Lucide files arrive as raw text
 * and shapesOf strips the outer svg tag, and with it the size, colour and stroke width, which
 * drawLineIcon sets anew for each drawing. Entries shared with BasicIcon come from basicShapes,
 * and those that Lucide does not supply here come from ownShapes. Keys often differ from file
 * names: "gear" is settings, "refresh" is rotate-cw. Two keys may share one drawing, as "house"
 * and "home" do, or "calendar-check" and "zeshi-line". All of it is worked out once, at load.
 */
import arrowLeftRight from 'lucide-static/icons/arrow-left-right.svg?raw'
import arrowUp from 'lucide-static/icons/arrow-up.svg?raw'
import brain from 'lucide-static/icons/brain.svg?raw'
import briefcase from 'lucide-static/icons/briefcase.svg?raw'
import calendar from 'lucide-static/icons/calendar.svg?raw'
import calendarCheck from 'lucide-static/icons/calendar-check.svg?raw'
import calendarClock from 'lucide-static/icons/calendar-clock.svg?raw'
import camera from 'lucide-static/icons/camera.svg?raw'
import circle from 'lucide-static/icons/circle.svg?raw'
import coins from 'lucide-static/icons/coins.svg?raw'
import compass from 'lucide-static/icons/compass.svg?raw'
import copy from 'lucide-static/icons/copy.svg?raw'
import download from 'lucide-static/icons/download.svg?raw'
import filePenLine from 'lucide-static/icons/file-pen-line.svg?raw'
import gauge from 'lucide-static/icons/gauge.svg?raw'
import gem from 'lucide-static/icons/gem.svg?raw'
import gift from 'lucide-static/icons/gift.svg?raw'
import graduationCap from 'lucide-static/icons/graduation-cap.svg?raw'
import hammer from 'lucide-static/icons/hammer.svg?raw'
import handshake from 'lucide-static/icons/handshake.svg?raw'
import heart from 'lucide-static/icons/heart.svg?raw'
import heartHandshake from 'lucide-static/icons/heart-handshake.svg?raw'
import heartPulse from 'lucide-static/icons/heart-pulse.svg?raw'
import house from 'lucide-static/icons/house.svg?raw'
import image from 'lucide-static/icons/image.svg?raw'
import keyboard from 'lucide-static/icons/keyboard.svg?raw'
import landmark from 'lucide-static/icons/landmark.svg?raw'
import layoutGrid from 'lucide-static/icons/layout-grid.svg?raw'
import leaf from 'lucide-static/icons/leaf.svg?raw'
import lock from 'lucide-static/icons/lock.svg?raw'
import mail from 'lucide-static/icons/mail.svg?raw'
import mars from 'lucide-static/icons/mars.svg?raw'
import menu from 'lucide-static/icons/menu.svg?raw'
import messageCircle from 'lucide-static/icons/message-circle.svg?raw'
import messageCircleHeart from 'lucide-static/icons/message-circle-heart.svg?raw'
import messageCircleQuestionMark from 'lucide-static/icons/message-circle-question-mark.svg?raw'
import messageSquareText from 'lucide-static/icons/message-square-text.svg?raw'
import mic from 'lucide-static/icons/mic.svg?raw'
import minus from 'lucide-static/icons/minus.svg?raw'
import moonStar from 'lucide-static/icons/moon-star.svg?raw'
import mountain from 'lucide-static/icons/mountain.svg?raw'
import pencil from 'lucide-static/icons/pencil.svg?raw'
import plus from 'lucide-static/icons/plus.svg?raw'
import quote from 'lucide-static/icons/quote.svg?raw'
import rotateCw from 'lucide-static/icons/rotate-cw.svg?raw'
import route from 'lucide-static/icons/route.svg?raw'
import scroll from 'lucide-static/icons/scroll.svg?raw'
import scrollText from 'lucide-static/icons/scroll-text.svg?raw'
import send from 'lucide-static/icons/send.svg?raw'
import settings from 'lucide-static/icons/settings.svg?raw'
import share2 from 'lucide-static/icons/share-2.svg?raw'
import shoppingBag from 'lucide-static/icons/shopping-bag.svg?raw'
import sparkles from 'lucide-static/icons/sparkles.svg?raw'
import store from 'lucide-static/icons/store.svg?raw'
import sunrise from 'lucide-static/icons/sunrise.svg?raw'
import table from 'lucide-static/icons/table.svg?raw'
import thumbsDown from 'lucide-static/icons/thumbs-down.svg?raw'
import thumbsUp from 'lucide-static/icons/thumbs-up.svg?raw'
import ticket from 'lucide-static/icons/ticket.svg?raw'
import trash2 from 'lucide-static/icons/trash-2.svg?raw'
import trendingUp from 'lucide-static/icons/trending-up.svg?raw'
import truck from 'lucide-static/icons/truck.svg?raw'
import type from 'lucide-static/icons/type.svg?raw'
import userPlus from 'lucide-static/icons/user-plus.svg?raw'
import users from 'lucide-static/icons/users.svg?raw'
import venus from 'lucide-static/icons/venus.svg?raw'
import volume2 from 'lucide-static/icons/volume-2.svg?raw'
import volumeX from 'lucide-static/icons/volume-x.svg?raw'
import waves from 'lucide-static/icons/waves.svg?raw'
import wrench from 'lucide-static/icons/wrench.svg?raw'
import { basicShapes } from './basicShapes.ts'
import * as own from './ownShapes.ts'
import { shapesOf } from './shapesOf.ts'

/** Line icons by name: shape elements on a 24-unit grid, stroked in the icon's colour. */
export const iconRegistry = {
  user: basicShapes.user,
  plus: shapesOf(plus),
  minus: shapesOf(minus),
  camera: shapesOf(camera),
  'sound-on': shapesOf(volume2),
  'chevron-left': basicShapes['chevron-left'],
  close: basicShapes.close,
  send: shapesOf(send),
  download: shapesOf(download),
  'share-2': shapesOf(share2),
  'message-circle-question': shapesOf(messageCircleQuestionMark),
  'chevron-right': basicShapes['chevron-right'],
  waves: shapesOf(waves),
  mountain: shapesOf(mountain),
  circle: shapesOf(circle),
  sunrise: shapesOf(sunrise),
  'arrow-left-right': shapesOf(arrowLeftRight),
  'arrow-up': shapesOf(arrowUp),
  house: shapesOf(house),
  'message-circle': shapesOf(messageCircle),
  venus: shapesOf(venus),
  mars: shapesOf(mars),
  'chevron-down': basicShapes['chevron-down'],
  'caret-up': own.caretUp,
  'caret-down': own.caretDown,
  refresh: shapesOf(rotateCw),
  home: shapesOf(house),
  chat: shapesOf(messageSquareText),
  mic: shapesOf(mic),
  image: shapesOf(image),
  mail: shapesOf(mail),
  scroll: shapesOf(scroll),
  leaf: shapesOf(leaf),
  menu: shapesOf(menu),
  'menu-2': own.shortMenu,
  gear: shapesOf(settings),
  wrench: shapesOf(wrench),
  grid: shapesOf(layoutGrid),
  keyboard: shapesOf(keyboard),
  'sound-off': shapesOf(volumeX),
  lotus: own.lotus,
  'bazi-line': own.baziLine,
  'zhanbu-line': own.zhanbuLine,
  'ceming-line': own.cemingLine,
  'hepan-line': own.hepanLine,
  'zeshi-line': shapesOf(calendarCheck),
  goods: shapesOf(shoppingBag),
  invite: shapesOf(userPlus),
  coin: own.coin,
  copy: shapesOf(copy),
  quote: shapesOf(quote),
  report: shapesOf(scrollText),
  eye: basicShapes.eye,
  'eye-off': basicShapes['eye-off'],
  'thumb-up': shapesOf(thumbsUp),
  'thumb-down': shapesOf(thumbsDown),
  theme: own.theme,
  'lock-closed': shapesOf(lock),
  check: basicShapes.check,
  ticket: shapesOf(ticket),
  gift: shapesOf(gift),
  pencil: shapesOf(pencil),
  trash: shapesOf(trash2),
  'calendar-check': shapesOf(calendarCheck),
  'calendar-clock': shapesOf(calendarClock),
  coins: shapesOf(coins),
  heart: shapesOf(heart),
  'file-pen-line': shapesOf(filePenLine),
  'moon-star': shapesOf(moonStar),
  type: shapesOf(type),
  'trending-up': shapesOf(trendingUp),
  'heart-pulse': shapesOf(heartPulse),
  truck: shapesOf(truck),
  gauge: shapesOf(gauge),
  'heart-handshake': shapesOf(heartHandshake),
  briefcase: shapesOf(briefcase),
  landmark: shapesOf(landmark),
  store: shapesOf(store),
  hammer: shapesOf(hammer),
  'graduation-cap': shapesOf(graduationCap),
  route: shapesOf(route),
  brain: shapesOf(brain),
  sparkles: shapesOf(sparkles),
  table: shapesOf(table),
  handshake: shapesOf(handshake),
  compass: shapesOf(compass),
  gem: shapesOf(gem),
  users: shapesOf(users),
  calendar: shapesOf(calendar),
  'message-circle-heart': shapesOf(messageCircleHeart),
  play: own.play,
  stop: own.stop,
  more: own.more,
}

/**
 * Taken from the keys, so an added entry is known to the compiler and, through Object.hasOwn, to
 * isIconName. Removing or renaming one breaks the build where it is named, such as "gift" in
 * ART_ICON_LINE_ALIASES. A key must not repeat an art icon's name: iconAliasFor tests for art
 * icons first and would answer with the alias, which is why the drawing beside "bazi" is called
 * "bazi-line". The count in icons.test.ts has to change with each entry added or removed.
 */
export type LineIconName = keyof typeof iconRegistry
