/*
 * Lays out the day's words character by character in squared cells, with rows for clothing and
 * accessories below. While the words are pending, the cells stand empty and the rows are left out.
 * Afterwards normalizeOutfit decides whether there is enough for the rows, and DressingRow draws
 * each of them in its own variant. Nothing is kept between renders: all of it follows from the
 * props.
 */
import type { HomeDailyKeywords } from '@/api/home/parseHomeDailyKeywords.ts'
import { isNonBlankString } from '@/shared/values.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { dressingColor } from './dressingColors.ts'

/**
 * These have two uses: they stand in for missing words, and while pending they give the number of
 * empty cells, two words of two.
 */
const DEFAULT_WORDS = ['藏锋', '守静']

interface KeywordColumnProps {
  words: readonly string[] | undefined
  dressing: HomeDailyKeywords['dressing'] | undefined
  pending: boolean
}

/** The day's words as on a sheet for calligraphy practice, and what to wear. */
export function KeywordColumn({ words, dressing, pending }: KeywordColumnProps) {
  // An empty list counts as missing too, hence the check of the length and not just of undefined.
  const shownWords = words?.length ? words : DEFAULT_WORDS
  // Null leaves out the whole block with both rows, not only their contents.
  const outfit = pending ? null : normalizeOutfit(dressing)
  return (
    <div className="min-w-0 flex-1 font-keben">
      <h2 className="text-10 text-ink-warm-60 leading-[1.4]">
        今日关键词 · {pending ? '正依您的八字生成…' : '根据您的八字生成'}
      </h2>
      <div className="mt-8 flex flex-wrap gap-8">
        {shownWords.map((word, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the server may send a word twice
          <div key={index} className="flex overflow-hidden rounded-4">
            {Array.from(word).map((character, position) => (
              <KeywordCell
                // biome-ignore lint/suspicious/noArrayIndexKey: a word may hold a character twice
                key={position}
                char={character}
                shareLeft={position > 0}
                generating={pending}
              />
            ))}
          </div>
        ))}
      </div>
      {outfit && (
        <div className="mt-14 flex flex-col gap-8" {...testIdProps('home.dressing')}>
          <DressingRow label="着装" items={outfit.clothing} variant="dot" />
          <DressingRow label="配饰" items={outfit.accessory} variant="chip" />
        </div>
      )}
    </div>
  )
}

/**
 * Both lists or nothing: clothing of one colour with no accessory gives null, so a label never
 * stands without items. Blank entries are dropped before counting, so a list of blanks is as good
 * as an empty one.
 */
export function normalizeOutfit(dressing: HomeDailyKeywords['dressing'] | undefined) {
  const clothing = dressing?.clothing.filter(isNonBlankString) ?? []
  const accessory = dressing?.accessory.filter(isNonBlankString) ?? []
  return clothing.length > 0 && accessory.length > 0 ? { clothing, accessory } : null
}

interface KeywordCellProps {
  /**
   * One code point of a word, as Array.from splits it.
   */
  char: string
  /** The neighbour's border stands between the two. */
  shareLeft: boolean
  /**
   * Leaves the character out and keeps the cell, so the grid has its size before the words come.
   */
  generating: boolean
}

/**
 * The two dashed lines are absolute and come first; the character is relative so that it is
 * painted over them.
 */
const KeywordCell = ({ char, shareLeft, generating }: KeywordCellProps) => (
  <div
    className={classNames(
      'relative flex size-26 items-center justify-center border border-hair-2 bg-glass-card text-18 text-ink leading-none',
      shareLeft && 'border-l-0',
      generating && 'tv-kw-cell',
    )}
  >
    <span className="absolute inset-x-0 top-12 border-grid-ghost border-t border-dashed" />
    <span className="absolute inset-y-0 left-12 border-grid-ghost border-l border-dashed" />
    {!generating && <span className="relative">{char}</span>}
  </div>
)

interface DressingRowProps {
  label: string
  items: readonly string[]
  /**
   * A dot shows the item's colour before its text; a chip has only the text on a tinted ground.
   */
  variant: 'dot' | 'chip'
}

/**
 * Among the dots, a colour of a single character gets 色 added: 白 is shown as 白色, while 米白 stays as
 * it is. The dot's colour is looked up with the item as it came, without the addition.
 */
const DressingRow = ({ label, items, variant }: DressingRowProps) => (
  <div className="flex gap-10 text-12 text-ink leading-[calc(22*var(--spacing))]">
    <span className="shrink-0 text-11 text-ink-warm-50">{label}</span>
    <div className={classNames('flex min-w-0 flex-wrap', variant === 'dot' ? 'gap-x-10' : 'gap-6')}>
      {items.map(item =>
        variant === 'dot' ? (
          <span key={item} className="flex items-center gap-4">
            <span
              className="size-[9px] shrink-0 rounded-full border border-ink-warm-12"
              style={{ background: dressingColor(item) }}
            />
            {Array.from(item).length === 1 ? `${item}色` : item}
          </span>
        ) : (
          <span key={item} className="rounded-6 bg-ink-warm-06 px-6">
            {item}
          </span>
        ),
      )}
    </div>
  </div>
)
