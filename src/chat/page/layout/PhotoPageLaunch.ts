/*
 * Turns a launch request in the chat store into one visit to the capture page. The request waits
 * until the page is visible, in charge and has the answer on availability; then it is cleared, and
 * the decision leads to a toast, a navigation or nothing.
 */
import { useEffect } from 'react'
import { launchDecision } from '@/chat/engine/launch/skillLaunch.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { GUANXIANG_CAPTURE_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useSkillAvailability } from '@/state/hooks/skillHooks.ts'
import type { ChatController } from '../controller/createChatController.ts'

/**
 * The master has asked for a face or palm reading: its page opens once the user is here to see it. Draws nothing;
 * as a hook of the page it would have the whole chat drawn again.
 */
export function PhotoPageLaunch({ controller }: { controller: ChatController }) {
  const { useChatPage } = controller
  const place = useChatPage(({ isInCharge, place }) => (isInCharge ? place : null))
  const launch = useChatStore(chat => chat.pendingGuanxiangLaunch)
  // The hook stands first in the condition, so that it runs on each render and isn't skipped by a
  // short circuit.
  const isAsked = usePageVisible() && place !== null && launch !== null
  const { data, isPending } = useSkillAvailability(isAsked)

  useEffect(() => {
    if (!isAsked || isPending) return
    // Cleared before the decision, so that a request is used up whatever comes of it and a later
    // render can't open the page twice.
    useChatStore.getState().clearPendingGuanxiangLaunch()
    const conversation = place.kind === 'conversation' ? place : null
    // Only an explicit true allows it; missing data counts as a no.
    const allowed = data?.guanxiangEntryAllowed === true
    const decision = launchDecision({ allowed, hasContext: conversation !== null })
    if (decision === 'graceful') notifier.toast('观相灰度测试中，即将开放')
    if (decision !== 'navigate' || !conversation) return
    const { branch, subjectRef, photos = [] } = launch
    // Photos without a file id are skipped: ids a, none and b give `a,b`.
    const photoFileIds = photos.flatMap(({ fileId }) => fileId || []).join(',')
    routeNavigator.push(GUANXIANG_CAPTURE_PAGE_PATH, {
      workspaceId: conversation.workspaceId,
      conversationId: conversation.conversationId,
      ...(branch && { branch }),
      ...(subjectRef && { subjectRef }),
      ...(photoFileIds && { photoFileIds }),
    })
  }, [isAsked, isPending, place, launch, data])

  return null
}
