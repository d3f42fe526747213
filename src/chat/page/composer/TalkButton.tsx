import { type MouseEvent, type TouchEvent, useEffect, useRef } from 'react'
import { usePageHide } from '@/pagestack/usePageShow.ts'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { followMouse } from '@/ui/wheel/followGesture.ts'
import { gestureClientY } from '../controller/composerPanel/swipeDismiss.ts'
import type { ChatController } from '../controller/createChatController.ts'

/** Browsers tell of a touch again, as if it had been a mouse. */
const TOUCH_MOUSE_GUARD_MS = 700

interface TalkButtonProps {
  controller: ChatController
  isBanned: boolean
}

/** Records for as long as it is held. A finger that came down here is followed wherever it goes. */
export function TalkButton({ controller: { useChatPage, voice }, isBanned }: TalkButtonProps) {
  const isRecording = useChatPage(page => page.talk !== 'idle')
  const lastTouchMs = useRef(Number.NEGATIVE_INFINITY)
  usePageHide(voice.cancelVoiceRecording)
  // Nothing tells any more when the finger lifts.
  useEffect(() => voice.cancelVoiceRecording, [voice])

  const onTouch = (act: (clientY: number | null) => void) => (event: TouchEvent) => {
    lastTouchMs.current = clock.now()
    event.stopPropagation()
    act(gestureClientY(event))
  }

  function handleMouseDown(event: MouseEvent) {
    event.preventDefault()
    if (event.button !== 0 || clock.now() - lastTouchMs.current < TOUCH_MOUSE_GUARD_MS) return
    followMouse(event.clientY, {
      mouseDown: voice.startVoicePress,
      mouseMove(clientY) {
        voice.trackVoicePressMove(clientY)
        return true
      },
      mouseUp: voice.finishVoiceRecording,
    })
  }

  return (
    <button
      type="button"
      aria-disabled={isBanned}
      className={classNames(
        'h-[40px] min-w-0 flex-1 touch-none select-none rounded-20 border border-hair bg-paper-card font-chat text-16 text-ink [-webkit-touch-callout:none]',
        isBanned ? 'pointer-events-none opacity-30' : 'cursor-pointer active:bg-paper-3',
      )}
      onContextMenu={event => event.preventDefault()}
      // Also after a ban, which may come while the finger is down.
      onTouchStart={onTouch(voice.startVoicePress)}
      onTouchMove={onTouch(voice.trackVoicePressMove)}
      onTouchEnd={onTouch(voice.finishVoiceRecording)}
      onTouchCancel={onTouch(voice.cancelVoiceRecording)}
      onMouseDown={handleMouseDown}
      {...testIdProps('chat.voice-hold-button')}
    >
      {isRecording ? '松开 发送' : '按住 说话'}
    </button>
  )
}
