/*
 * Lays out the chat screen and starts its page-wide effects. A single controller is created here
 * and handed to the parts that need it, so they all work through the same one. The screen itself
 * only holds the address of the enlarged image: the message list sets it, and the overlay clears
 * it.
 */
import { type TouchEvent, useEffect, useLayoutEffect, useState } from 'react'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { prepareSoundsAtFirstTap } from '@/platform/audio/prepareSoundsAtFirstTap.ts'
import { lockPageScroll } from '@/ui/frame/lockPageScroll.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { loadFontAhead } from '@/ui/tokens/brandFonts.ts'
import { preloadDefaultAvatars } from '@/ui/tokens/defaultAvatars.ts'
import { CHAT_FONT } from '@/ui/tokens/fonts.ts'
import { Composer } from './composer/Composer.tsx'
import { Conversations } from './conversations/Conversations.tsx'
import { ChatHeader } from './layout/ChatHeader.tsx'
import { ChatLayers } from './layout/ChatLayers.tsx'
import { CHAT_ROOT_CLASS } from './layout/chatRootClass.ts'
import { ImageOverlay } from './layout/ImageOverlay.tsx'
import { NewRepliesPill } from './layout/NewRepliesPill.tsx'
import { PhotoPageLaunch } from './layout/PhotoPageLaunch.ts'
import { ReportProgressPills } from './layout/ReportProgressPills.tsx'
import { ReportUnlockLayer } from './layout/ReportUnlockLayer.tsx'
import { RitualLayer } from './layout/RitualLayer.tsx'
import { useChatController } from './layout/useChatController.ts'
import { useChatDebug } from './layout/useChatDebug.ts'
import { VoiceLayer } from './layout/VoiceLayer.tsx'
import { MessageList } from './list/MessageList.tsx'
import { ScenarioBarSlot } from './scenarios/ScenarioBarSlot.tsx'
import { StatusSheet } from './sheets/StatusSheet.tsx'

function ChatScreen() {
  const controller = useChatController()
  const [openImageUrl, setOpenImageUrl] = useState<string | null>(null)
  // May be empty, in which case nothing is drawn. The capital letter matters, since JSX takes a
  // lowercase tag for an HTML element.
  const ChatDebug = useChatDebug()
  useInviteShareMessage({ title: '我在塔维和老师聊人生，你也来试试' })
  // A layout effect runs before the browser paints, so loading begins ahead of the first visible
  // frame.
  useLayoutEffect(loadMessageLook, [])
  // Opening an image counts as engagement; closing it sets null and passes through here without a
  // call.
  useEffect(() => {
    if (openImageUrl) controller.topics.engage()
  }, [openImageUrl, controller])
  useEffect(prepareSoundsAtFirstTap, [])
  // The arrow hands the result of lockPageScroll to React as the effect's cleanup; a body in
  // braces without a return would lose it.
  useLayoutEffect(() => lockPageScroll(CHAT_ROOT_CLASS), [])

  // Counts the fingers still on the screen: with two down, lifting one reports 1 and lifting the
  // other 0. It also has to hear cancelled touches, or the last count would remain after the
  // system takes over a gesture.
  const countFingers = ({ touches }: TouchEvent) => controller.topics.touchChanged(touches.length)

  return (
    <div
      onTouchStart={countFingers}
      onTouchEnd={countFingers}
      onTouchCancel={countFingers}
      className={`${CHAT_ROOT_CLASS} tv-chat-coldstart-enter flex h-dvh flex-col overflow-hidden bg-paper`}
      {...testIdProps('chat.root')}
    >
      <ChatHeader controller={controller} />
      {ChatDebug && <ChatDebug part="page" />}
      <div className="relative min-h-0 flex-1">
        <MessageList controller={controller} onOpenImage={setOpenImageUrl} />
        <NewRepliesPill controller={controller} />
        <ReportProgressPills />
      </div>
      <ScenarioBarSlot controller={controller} />
      <Composer controller={controller} />
      <VoiceLayer controller={controller} />
      <StatusSheet controller={controller} />
      <Conversations controller={controller} />
      <PhotoPageLaunch controller={controller} />
      <RitualLayer controller={controller} />
      <ReportUnlockLayer controller={controller} />
      <ChatLayers controller={controller} />
      {openImageUrl && <ImageOverlay url={openImageUrl} onClose={() => setOpenImageUrl(null)} />}
    </div>
  )
}

/** Arrives before the messages do, which then are drawn as they stay. */
function loadMessageLook() {
  loadFontAhead(CHAT_FONT)
  preloadDefaultAvatars()
}

export default wrapPage(ChatScreen)
