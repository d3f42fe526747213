import { normalizeVisibleText } from '@/chat/engine/messages/visibleText.ts'

/** Whether a reader would see anything. The first line that shows decides, so a long text is no work. */
export function hasVisibleText(text: string): boolean {
  for (const [line] of text.matchAll(/.+/g)) {
    if (normalizeVisibleText(line)) return true
  }
  return false
}
