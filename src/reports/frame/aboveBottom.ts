import { designPx } from '@/ui/tokens/designPx.ts'

/** The place of a floating button, clear of the phone's own bar. */
export const aboveBottom = (offset: number) => `calc(env(safe-area-inset-bottom, 0px) + ${designPx(offset)})`
