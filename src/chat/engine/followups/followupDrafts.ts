import { registerPersonalData } from '@/state/logout.ts'
import type { FollowupBasket } from './followupBasket.ts'

interface FollowupDraft {
  basket: FollowupBasket
  draft: string
}

/** By artifact id. A report page and the chat both change them; a reload forgets them. */
const drafts = new Map<string, FollowupDraft>()

export function loadFollowupDraft(artifactId: string): FollowupDraft {
  return drafts.get(artifactId) ?? { basket: [], draft: '' }
}

export function storeFollowupDraft(artifactId: string, basket: FollowupBasket, draft: string) {
  if (basket.length === 0 && draft === '') drafts.delete(artifactId)
  else drafts.set(artifactId, { basket: [...basket], draft })
}

export function clearFollowupDraft(artifactId: string) {
  drafts.delete(artifactId)
}

/** For a report that takes the place of another before its reader's eyes. */
export function moveFollowupDraft(fromId: string, toId: string) {
  const { basket, draft } = loadFollowupDraft(fromId)
  clearFollowupDraft(fromId)
  storeFollowupDraft(toId, basket, draft)
}

registerPersonalData(() => drafts.clear())
