/*
 * Lists the helpful elements and those to avoid as two groups of numbered cards. The panel first
 * drops entries without an element name, then hands each list to YongJiGroup, which looks up the
 * badge and the ordinals by kind. ElementCard derives its tints from one element colour, and
 * BadgeText fits the name into the round badge.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { elementKeyInText } from '@/shared/charts/chartSymbols.ts'
import { classNames } from '@/ui/classNames.ts'
import { designPx } from '@/ui/tokens/designPx.ts'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'
import type { ElementNote, MingshuReportBody } from '../../data/MingshuReportData.ts'
import { elementCharOf } from '../../data/usefulElements.ts'

/**
 * Keys both ORDINALS and BADGES; as these are Records, a new kind will not compile until it has an
 * entry in each.
 */
type Kind = 'yong' | 'ji'

const YONG_ORDINALS = ['第一用神', '第二用神', '第三用神', '第四用神', '第五用神']
const JI_ORDINALS = ['首防', '次防', '三防', '四防', '五防']
/**
 * The index starts at 0. Past the five written forms a numeral takes over: index 5 gives 第6用神 or
 * 忌神 · 6防.
 */
const ORDINALS: Record<Kind, (index: number) => string> = {
  yong: index => YONG_ORDINALS[index] ?? `第${index + 1}用神`,
  ji: index => `忌神 · ${JI_ORDINALS[index] ?? `${index + 1}防`}`,
}
const BADGES: Record<Kind, { text: string; className: string }> = {
  yong: { text: '用神', className: 'bg-wuxing-mu/12 text-wuxing-mu' },
  ji: { text: '忌神', className: 'bg-wuxing-huo/12 text-wuxing-huo' },
}

/** The elements that help this person, and those to be careful with. */
export function YongJiPanel({ report: { yongJi } }: { report: MingshuReportBody }) {
  // Blank entries go before the cards are numbered, so the first one shown is 第一用神 even if the
  // list began with an empty note.
  const named = ({ element }: ElementNote) => element.trim()
  const yongShen = yongJi.yongShen.filter(named)
  const jiShen = yongJi.jiShen.filter(named)
  // With nothing in either list, both badges stand over a dash. If one list has entries, the other
  // group is simply left out by YongJiGroup.
  if (yongShen.length + jiShen.length === 0) {
    return (
      <div className="flex select-none gap-10 text-center">
        {Object.values(BADGES).map(({ text, className }) => (
          <div key={text} className="flex-1 rounded-8 border border-hair-soft bg-paper-bright py-12">
            <span className={classNames('rounded-4 px-8 py-2 text-12', className)}>{text}</span>
            <p className="mt-6 text-ink-faint">—</p>
          </div>
        ))}
      </div>
    )
  }
  return (
    <>
      <YongJiGroup kind="yong" items={yongShen} />
      <YongJiGroup kind="ji" items={jiShen} />
    </>
  )
}

function YongJiGroup({ kind, items }: { kind: Kind; items: readonly ElementNote[] }) {
  if (items.length === 0) return null
  const badge = BADGES[kind]
  return (
    <div>
      <h3 className="mb-10 flex select-none items-center gap-10">
        <span className={classNames('rounded-4 px-8 py-2 font-ui text-12', badge.className)}>
          {badge.text}
        </span>
        <span className="h-px flex-1 bg-linear-to-r from-hair to-transparent" />
      </h3>
      <div className="flex flex-col gap-10">
        {items.map((item, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: an element may come twice
          <ElementCard key={index} ordinal={ORDINALS[kind](index)} {...item} />
        ))}
      </div>
    </div>
  )
}

function ElementCard({ ordinal, element, note }: ElementNote & { ordinal: string }) {
  const themed = useThemeColor()
  const key = elementKeyInText(element)
  // Two hex digits are appended to this below to set the opacity, so themed has to return the
  // six-digit #rrggbb form. For example 33 is 51 of 255, a border at 20%. Text in which no element
  // is found gets the grey.
  const color = themed(key ? wuxingHex[key] : '#999999')
  // Used twice: as the large faint watermark, hidden from screen readers, and as the text of the
  // badge.
  const character = elementCharOf(element)
  return (
    <div
      className="relative flex items-center gap-14 overflow-hidden rounded-10 border px-14 py-12"
      style={{
        borderColor: `${color}33`,
        background: `linear-gradient(135deg, ${color}10, ${themed('#ffffff')} 60%)`,
      }}
    >
      <span
        className="-top-24 -right-6 absolute select-none whitespace-nowrap text-88 leading-none opacity-6"
        style={{ color }}
        aria-hidden
      >
        {character}
      </span>
      <span
        className="flex size-44 shrink-0 select-none items-center justify-center rounded-full border"
        style={{ color, background: `${color}14`, borderColor: `${color}55` }}
      >
        <BadgeText>{character}</BadgeText>
      </span>
      <div className="relative min-w-0 flex-1">
        <h4 className="select-none font-ui text-12" style={{ color }}>
          {ordinal}
        </h4>
        <p className="tv-prose mt-3 text-14 leading-[1.75]">{note}</p>
      </div>
    </div>
  )
}

/** One large character; a longer text fills the badge as a square of smaller ones. */
function BadgeText({ children }: { children: string }) {
  // The side of the smallest square that holds the text, counted in code points. One character
  // gives 1 column at size 20; two to four give 2 columns at 14; five give 3 at about 9.3. The
  // width is in em of that same size, so a longer text stays 28 wide, and break-all lets it wrap
  // at the column edge.
  const columns = Math.ceil(Math.sqrt(Array.from(children).length))
  return (
    <span
      className="break-all text-center leading-[1.1]"
      style={{ width: `${columns}em`, fontSize: designPx(columns > 1 ? 28 / columns : 20) }}
    >
      {children}
    </span>
  )
}
