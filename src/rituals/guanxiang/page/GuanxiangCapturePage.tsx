/*
 * Draws the one screen that the capture store names, in a full-height frame with a floating back
 * button. The address gives the space, the conversation, the subject and the photos of the chat;
 * an effect copies the last two into the store, and unmounting resets the store. The screens move
 * on by calling the store's goNext or startBranch, and the changed screen value then draws the
 * next one. Going back runs through the store during the steps and through page navigation before
 * and after them.
 */
import { useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { masterContact } from '@/chat/engine/masterContact.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { networkNotice } from '@/platform/networkNotice.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH, GUANXIANG_CAPTURE_PAGE_PATH } from '@/shared/pagePaths.ts'
import { succeeds } from '@/shared/succeeds.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { FloatingBackButton } from '@/ui/frame/FloatingBackButton.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { useOpenLayer } from '@/ui/layers/useModalKeys.ts'
import { GuanxiangCaptureScreen } from '../photos/GuanxiangCaptureScreen.tsx'
import { photoFilling } from '../photos/photoFilling.ts'
import { GuanxiangConsentScreen } from '../screens/GuanxiangConsentScreen.tsx'
import { GuanxiangHandConfirmScreen } from '../screens/GuanxiangHandConfirmScreen.tsx'
import { GuanxiangHomeScreen } from '../screens/GuanxiangHomeScreen.tsx'
import { GuanxiangReviewScreen } from '../screens/GuanxiangReviewScreen.tsx'
import { GuanxiangSubjectScreen } from '../screens/GuanxiangSubjectScreen.tsx'
import { GuanxiangGeneratingScreen } from './GuanxiangGeneratingScreen.tsx'
import { parsePhotoFileIds } from './photoFileIds.ts'

/** A face or palm reading on a page of its own: here the page leads from screen to screen. */
export function GuanxiangCapturePage() {
  const { workspaceId, wsId, spaceId, conversationId, subjectRef, photoFileIds } = usePageQuery()
  const screen = useGuanxiangCaptureStore(capture => capture.screen)
  const { goBack } = useGuanxiangCaptureStore.getState()
  const isUnderWay = screen !== 'home' && screen !== 'gen'
  // The element is kept in state and not in a ref, so that mounting it renders again and
  // useOpenLayer gets it.
  const [content, setContent] = useState<HTMLElement | null>(null)
  // The photos would be lost with the page.
  useOpenLayer(isUnderWay ? content : null, goBack)

  // A missing subjectRef becomes null and a missing photo list becomes an empty one, so nothing of
  // an earlier address stays in the store.
  useEffect(() => {
    const { setPendingSeedFileIds, setSubjectRefHint } = useGuanxiangCaptureStore.getState()
    setSubjectRefHint(subjectRef ?? null)
    setPendingSeedFileIds(parsePhotoFileIds(photoFileIds))
  }, [subjectRef, photoFileIds])
  // The effect does nothing but return its cleanup. The store outlives the component, so without
  // the reset the next visit would open in the middle of the old one.
  useEffect(() => () => useGuanxiangCaptureStore.getState().reset(), [])

  // Within the steps this goes one screen back. On the first and the last screen it leaves the
  // page: to the page below if there is one, otherwise the chat takes this page's place, in the
  // same conversation where the address names it.
  function handleBack() {
    if (isUnderWay) goBack()
    else if (pageStack.pages().length > 1) routeNavigator.back()
    else routeNavigator.replace(CHAT_PAGE_PATH, conversationId ? { conversationId } : undefined)
  }

  return (
    <div ref={setContent} className="flex h-dvh flex-col overflow-hidden bg-paper text-ink">
      <GuanxiangPageScreen givenSpaceId={workspaceId || wsId || spaceId} conversationId={conversationId} />
      <FloatingBackButton onBack={handleBack} size={44} top="calc(env(safe-area-inset-top, 0px) + 12px)" />
    </div>
  )
}

interface GuanxiangPageScreenProps {
  givenSpaceId?: string
  conversationId?: string
}

function GuanxiangPageScreen({ givenSpaceId, conversationId }: GuanxiangPageScreenProps) {
  const screen = useGuanxiangCaptureStore(capture => capture.screen)
  const { goNext, startBranch } = useGuanxiangCaptureStore.getState()
  // A card opens the page without a workspace.
  const ownSpace = useQuery({
    queryKey: queryKeys.masterSpace(),
    queryFn: async () => (await masterContact.defaultBinding()).workspaceId,
    enabled: !givenSpaceId,
  })
  const spaceId = givenSpaceId ?? ownSpace.data
  // The screens below need a space, so until one is known the state of the query is shown in their
  // place.
  if (!spaceId) return <LoadState of={[ownSpace]} />

  switch (screen) {
    case 'subject':
      return <GuanxiangSubjectScreen onNext={goNext} />
    case 'consent':
      return <GuanxiangConsentScreen spaceId={spaceId} conversationId={conversationId} onNext={goNext} />
    case 'capture':
      return <GuanxiangCaptureScreen conversationId={conversationId} onNext={goNext} />
    case 'quality':
      return <GuanxiangReviewScreen onNext={goNext} />
    case 'role':
      return <GuanxiangHandConfirmScreen onNext={confirmHands} />
    case 'gen':
      return <GuanxiangGeneratingScreen />
    default:
      return <GuanxiangHomeScreen spaceId={spaceId} onPickBranch={startBranch} />
  }
}

/** They may have been swapped since they were sent. */
async function confirmHands() {
  // The session is noted before the wait, to be compared afterwards.
  const { sessionId } = useGuanxiangCaptureStore.getState()
  // stageHands fails as a whole if a single photo fails, so the page goes on only when each hand
  // has been saved.
  const isSaved = await succeeds(photoFilling.stageHands())
  const { screen, sessionId: currentId, goNext } = useGuanxiangCaptureStore.getState()
  // The user may have gone back or begun a new session during the request. Then the answer must
  // neither move the new screen on nor show a notice there.
  if (screen !== 'role' || currentId !== sessionId) return
  if (isSaved) goNext()
  else networkNotice()
}

export default wrapPage(withLoginRequired(GuanxiangCapturePage, GUANXIANG_CAPTURE_PAGE_PATH))
