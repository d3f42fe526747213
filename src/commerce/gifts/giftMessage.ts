// For the mini-program, where gifts are made. Here nothing calls it: `GiftsElsewhere` points there.
import { splitGraphemes } from '@/shared/graphemes.ts'

/** As a reader counts them. */
export const GIFT_MESSAGE_MAX_GRAPHEMES = 18

export const clampGiftMessage = (message: string) =>
  splitGraphemes(message).slice(0, GIFT_MESSAGE_MAX_GRAPHEMES).join('')

export const giftMessageRemaining = (message: string) =>
  Math.max(0, GIFT_MESSAGE_MAX_GRAPHEMES - splitGraphemes(message).length)
