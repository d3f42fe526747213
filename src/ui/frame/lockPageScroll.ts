import { pageContainerOf } from '@/pagestack/pageContainer.ts'

/**
 * Stops the page that holds the first element of this class from scrolling. The answer puts the page back as
 * it was; there is none when no page was found.
 */
export function lockPageScroll(className: string): (() => void) | undefined {
  const element = document.getElementsByClassName(className)[0]
  const page = element && pageContainerOf(element)
  if (!page) return undefined

  const { style } = page
  const { overflowX, overflowY, paddingRight } = style
  const scrollbarGutter = style.getPropertyValue('scrollbar-gutter')
  Object.assign(style, { overflowX: 'hidden', overflowY: 'hidden', paddingRight: '0' })
  style.setProperty('scrollbar-gutter', 'auto')

  return () => {
    Object.assign(style, { overflowX, overflowY, paddingRight })
    // An empty value removes the property.
    style.setProperty('scrollbar-gutter', scrollbarGutter)
  }
}
