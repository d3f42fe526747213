/**
 * Places a chat bubble by its tone: the tone alone sets the side, and a queued message is only
 * dimmed, never moved.
 */
export type BubbleTone = 'me' | 'shixiong' | 'sys'

export interface BubbleLayout {
  align: 'center' | 'flex-start' | 'flex-end'
  tone: BubbleTone
  dimmed: boolean
  arrow: boolean
}

const ALIGN: Record<BubbleTone, BubbleLayout['align']> = {
  me: 'flex-end',
  shixiong: 'flex-start',
  sys: 'center',
}

export function bubbleLayout(
  tone: BubbleTone,
  options: { queued?: boolean; arrow?: boolean } = {},
): BubbleLayout {
  // The arrow needs both the option and the tone shixiong: { arrow: true } with me still gives
  // false.
  return {
    align: ALIGN[tone],
    tone,
    dimmed: Boolean(options.queued),
    arrow: Boolean(options.arrow) && tone === 'shixiong',
  }
}

export const queuedHintFor = (tone: BubbleTone): string | null =>
  tone === 'shixiong' ? '排队中 · 待老师回完上一句' : null
