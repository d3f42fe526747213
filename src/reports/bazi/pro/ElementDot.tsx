/*
 * Draws a small round badge with the character of an element on that element's colour.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { ELEMENT_KEY_CHAR, type ElementKey } from '@/shared/charts/chartSymbols.ts'
import { classNames } from '@/ui/classNames.ts'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'

interface ElementDotProps {
  /** Nothing is drawn for a symbol without an element. */
  wxClass: ElementKey | ''
  /**
   * Added to the badge's own classes, not put in their place.
   */
  className?: string
}

export function ElementDot({ wxClass, className }: ElementDotProps) {
  // Must stay above the early return, because React needs the same hooks to run on every render.
  const themed = useThemeColor()
  if (!wxClass) return null
  return (
    <span
      className={classNames(
        'flex size-16 shrink-0 items-center justify-center rounded-full font-ui text-9 leading-none',
        className,
      )}
      style={{ background: themed(wuxingHex[wxClass]), color: themed('#ffffff') }}
    >
      {ELEMENT_KEY_CHAR[wxClass]}
    </span>
  )
}
