import { useSessionStore } from '@/state/sessionStore.ts'
import type { FollowupBasket } from './followupBasket.ts'

interface FollowupDraft {
  basket: FollowupBasket
  draft: string
}

/**
 * By person and artifact id: whoever signs in again finds their own. A report page and the chat both change them; a
 * reload forgets them.
 */
const drafts = new Map<string, FollowupDraft>()
const keyOf = (artifactId: string) => `${useSessionStore.getState().humanId} ${artifactId}`

export function loadFollowupDraft(artifactId: string): FollowupDraft {
  return drafts.get(keyOf(artifactId)) ?? { basket: [], draft: '' }
}

export function storeFollowupDraft(artifactId: string, basket: FollowupBasket, draft: string) {
  if (basket.length === 0 && draft === '') clearFollowupDraft(artifactId)
  else drafts.set(keyOf(artifactId), { basket: [...basket], draft })
}

export function clearFollowupDraft(artifactId: string) {
  drafts.delete(keyOf(artifactId))
}

/** For a report that takes the place of another before its reader's eyes. */
export function moveFollowupDraft(fromId: string, toId: string) {
  const { basket, draft } = loadFollowupDraft(fromId)
  clearFollowupDraft(fromId)
  storeFollowupDraft(toId, basket, draft)
}
