import { useState } from 'react'
import {
  addFollowup,
  buildFollowupAsk,
  type FollowupBasket,
  removeFollowupAt,
} from '@/chat/engine/followups/followupBasket.ts'
import { loadFollowupDraft, storeFollowupDraft } from '@/chat/engine/followups/followupDrafts.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import type { ReportRef } from './ReportRef.ts'

/** The questions about one report: they outlive its page, until the chat has taken them. */
export function useFollowups(report: ReportRef) {
  const { artifactId } = report
  const [followups, setFollowups] = useState(() => followupsOf(artifactId))
  if (followups.artifactId !== artifactId) setFollowups(followupsOf(artifactId))
  // The same report may be open on another page, and the chat empties the basket.
  usePageShow(() => setFollowups(followupsOf(artifactId)))
  const { basket, draft } = followups

  function change(newBasket: FollowupBasket, newDraft: string) {
    storeFollowupDraft(artifactId, newBasket, newDraft)
    setFollowups(followupsOf(artifactId))
  }

  /** Whether the draft went into the basket. */
  function jot(): boolean {
    const longer = addFollowup(basket, draft)
    const hasGrown = longer.length > basket.length
    if (hasGrown) change(longer, '')
    return hasGrown
  }

  return {
    basket,
    draft,
    jot,
    write: (text: string) => change(basket, text),
    remove: (index: number) => change(removeFollowupAt(basket, index), draft),
    /** Leaves the report and its questions for the chat. */
    handOver() {
      const { quote, prefill } = buildFollowupAsk(report, basket, draft)
      // They stay in the basket until they are sent.
      jot()
      const chat = useChatStore.getState()
      if (quote) chat.setPendingQuote(quote)
      if (prefill) chat.requestComposerPrefill(prefill, artifactId)
      else chat.consumeComposerPrefill()
    },
  }
}

const followupsOf = (artifactId: string) => ({ artifactId, ...loadFollowupDraft(artifactId) })
