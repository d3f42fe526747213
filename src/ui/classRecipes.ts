/*
 * Turns the variant and state of a button, card, bubble, field, option or sheet into one class
 * string. The functions keep no state: fixed classes come first, those picked by a condition or
 * looked up in a table join them, and `classNames` puts the parts together without the false or
 * empty ones. Where a recipe accepts a `className`, it comes last. States such as `disabled` or
 * `selected` change only the look here, so the element itself has to block clicks and set its
 * attributes.
 */
import { classNames } from './classNames.ts'

export type ButtonVariant = 'primary' | 'capsule' | 'danger' | 'secondary' | 'ritual' | 'immersive'
export type ButtonSize = 'base' | 'tall' | 'hero'
export type BubbleKind = 'me' | 'shixiong' | 'sys'
export type SheetSide = 'bottom' | 'right' | 'top'

interface ClassNameOption {
  className?: string
}

/**
 * Buttons without a fill: they take `quietText` from the size recipe and fade when disabled, since
 * they have no fill to change.
 */
const QUIET_BUTTONS: readonly ButtonVariant[] = ['secondary', 'ritual']
/**
 * `ritual` and `immersive` are left out, so they get no radius class at any size.
 */
const ROUNDED_BUTTONS: readonly ButtonVariant[] = ['primary', 'capsule', 'danger', 'secondary']
/**
 * These get `tracking-wide`, but only at the base size, because the filled texts of the larger
 * sizes bring a letter spacing of their own.
 */
const WIDE_LABEL_BUTTONS: readonly ButtonVariant[] = ['primary', 'capsule', 'danger']

/**
 * The empty texts of `base` drop out of the class string. `filledText` and `quietText` differ only
 * for `hero`, where the quiet one has no letter spacing. The `Record` type makes a new size fail
 * to compile until it has an entry here.
 */
export const BUTTON_SIZE_RECIPES: Record<
  ButtonSize,
  { height: string; radius: string; filledText: string; quietText: string }
> = {
  base: { height: 'min-h-touch-target', radius: 'rounded-btn', filledText: '', quietText: '' },
  tall: {
    height: 'h-btn-tall',
    radius: 'rounded-btn-tall',
    filledText: 'text-btn-tall tracking-btn-tall',
    quietText: 'text-btn-tall tracking-btn-tall',
  },
  hero: {
    height: 'h-btn-hero',
    radius: 'rounded-btn-hero',
    filledText: 'text-btn-hero tracking-btn-hero',
    quietText: 'text-btn-hero-quiet',
  },
}

interface ButtonClassOptions extends ClassNameOption {
  size?: ButtonSize
  disabled?: boolean
  pressed?: boolean
}

/**
 * For example, `primary` without options gets `min-h-touch-target`, `rounded-btn` and
 * `tracking-wide`. `ritual` at `hero` gets `h-btn-hero` and `text-btn-hero-quiet`, with neither
 * radius nor spacing.
 */
export function buttonClass(
  variant: ButtonVariant,
  { size = 'base', disabled, pressed, className }: ButtonClassOptions = {},
) {
  const recipe = BUTTON_SIZE_RECIPES[size]
  // Decides two things below: which text classes apply and how a disabled button looks.
  const isQuiet = QUIET_BUTTONS.includes(variant)
  return classNames(
    'tv-button',
    `tv-button-${variant}`,
    'inline-flex items-center justify-center',
    recipe.height,
    'px-20 transition-transform font-body',
    isQuiet ? recipe.quietText : recipe.filledText,
    ROUNDED_BUTTONS.includes(variant) && recipe.radius,
    size === 'base' && WIDE_LABEL_BUTTONS.includes(variant) && 'tracking-wide',
    variant === 'secondary' && 'border border-hair bg-transparent text-ink-soft',
    variant === 'ritual' && 'bg-transparent text-cinnabar',
    disabled && (isQuiet ? 'opacity-50' : 'tv-button-disabled'),
    pressed && 'scale-95',
    className,
  )
}

/**
 * The two shadows exclude each other: an elevated card swaps the outer one for the inset one and
 * doesn't stack them.
 */
export const paperCardClass = ({ elevated, className }: ClassNameOption & { elevated?: boolean } = {}) =>
  classNames(
    'tv-paper-card rounded-card border border-hair bg-paper-card p-16',
    elevated ? 'shadow-card-inset' : 'shadow-paper',
    className,
  )

/**
 * `sys` has neither border nor shadow, unlike the two kinds of speech bubble, and a queued line
 * must not gain them either.
 */
const BUBBLE_LOOKS: Record<BubbleKind, string> = {
  me: 'rounded-bubble-me border border-bubble-me-line bg-bubble-me text-base text-ink shadow-ambient',
  shixiong: 'rounded-bubble-shixiong border border-hair bg-paper-bright text-base text-ink shadow-ambient',
  sys: 'rounded-full bg-paper-2 text-ink-faint text-sm',
}

/**
 * `whitespace-pre-line` keeps the line breaks of a message but folds its runs of spaces, and
 * `break-words` stops a long word from widening the bubble. Queued only adds the fading, so a
 * bubble keeps its size when it leaves the queue.
 */
export const bubbleClass = (
  kind: BubbleKind,
  { queued, className }: ClassNameOption & { queued?: boolean } = {},
) =>
  classNames(
    'tv-bubble',
    `tv-bubble-${kind}`,
    'inline-block min-w-0 whitespace-pre-line break-words px-12 py-8',
    BUBBLE_LOOKS[kind],
    queued && 'opacity-60',
    className,
  )

/**
 * Both looks have a border of the same width, so a field doesn't shift its neighbours when the
 * emphasis comes or goes.
 */
const fieldBorder = (isEmphasised?: boolean) =>
  isEmphasised ? 'border border-cinnabar shadow-glow' : 'border border-hair'

/**
 * Only `left` gives the name cell; `center` and no value at all both give the centred number cell.
 */
export const cellInputClass = ({
  align,
  emphasis,
  className,
}: ClassNameOption & { align?: 'left' | 'center'; emphasis?: boolean } = {}) =>
  classNames(
    align === 'left' ? 'tv-namecell px-12 text-left' : 'tv-numcell px-8 text-center',
    'h-auto w-full rounded-field bg-paper py-9 font-ui text-base text-ink',
    fieldBorder(emphasis),
    className,
  )

/**
 * Focus and emphasis look the same, and either is enough. `focused` comes from the caller: this
 * recipe has no focus style of its own.
 */
export const inputClass = ({
  emphasis,
  focused,
  className,
}: ClassNameOption & { emphasis?: boolean; focused?: boolean } = {}) =>
  classNames(
    'tv-input h-auto min-h-field w-full rounded-btn bg-paper-card px-12 py-13 font-body text-base text-ink disabled:bg-paper-2 disabled:text-ink-faint',
    fieldBorder(emphasis || focused),
    className,
  )

export const textareaClass = ({ className }: ClassNameOption = {}) =>
  classNames('tv-input w-full font-body text-ink', className)

/** An emphasised row looks like the others; its caller emphasises the value instead. */
export const settingCellClass = (_emphasis?: boolean, lastInGroup?: boolean) =>
  classNames(
    'tv-setting-cell flex min-h-touch-target w-full items-center justify-between gap-12 bg-paper px-2 py-cell-y',
    !lastInGroup && 'border-hair-soft border-b',
  )

export const segmentedTrackClass = ({ className }: ClassNameOption = {}) =>
  classNames(
    'tv-segmented-track inline-flex w-full items-stretch overflow-hidden rounded-field border border-hair',
    className,
  )

/**
 * The selected item carries a marker class besides its colours, so that a stylesheet can find it
 * without knowing them.
 */
export const segmentedItemClass = (selected?: boolean) =>
  classNames(
    'tv-segmented-item',
    selected && 'tv-segmented-item-selected',
    'flex flex-1 items-center justify-center py-8 font-body text-sm transition-colors',
    selected ? 'bg-cinnabar-soft text-cinnabar' : 'bg-transparent text-ink-faint',
  )

/**
 * Selection wins over highlighting: with both set the card gets `border-cinnabar
 * bg-cinnabar-soft`, and with `highlighted` alone `border-cinnabar-soft bg-paper-card`.
 */
export function optionCardClass(selected?: boolean, highlighted?: boolean) {
  // A highlight changes only the border colour; the background stays that of a plain card.
  const colors = highlighted ? 'border-cinnabar-soft bg-paper-card' : 'border-hair bg-paper-card'
  return classNames(
    'flex min-h-touch-target w-full items-center justify-between gap-12 rounded-card border p-14',
    'shadow-ambient transition-colors',
    selected ? 'border-cinnabar bg-cinnabar-soft' : colors,
  )
}

/**
 * Unlike a card, a selected row colours its text too.
 */
export const optionRowClass = (selected?: boolean) =>
  classNames(
    'flex min-h-touch-target w-full items-center rounded-field border px-16 py-12 text-base transition-colors',
    selected ? 'border-cinnabar bg-cinnabar-soft text-cinnabar' : 'border-hair bg-paper-card text-ink',
  )

/**
 * The rounded corners of the side sheets lie on the edge that faces the page: on the left for a
 * sheet from the right, at the bottom for one from the top.
 */
const SHEET_CORNERS: Record<SheetSide, string> = {
  bottom: 'rounded-sheet',
  right: 'rounded-l-modal',
  top: 'rounded-b-modal',
}

/**
 * The side is used twice, in the class name and for the corners: `right` gives
 * `tv-sheet-panel-right` and `rounded-l-modal`.
 */
export const sheetPanelClass = (side: SheetSide = 'bottom') =>
  classNames('tv-sheet-panel', `tv-sheet-panel-${side}`, 'bg-paper shadow-sheet', SHEET_CORNERS[side])

export const riseInClass = () => 'animate-rise-in'

/** For pictures that a long press should not offer to save. */
export const noMenuImageClass = (extra?: string) => classNames('tv-img-no-menu', extra?.trim())
