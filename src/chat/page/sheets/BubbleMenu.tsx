/*
 * Shows a small menu next to a pressed message or report, over a mask that covers the whole
 * screen. The layer brings the target, its actions and the rectangle to place the menu by; the
 * controller runs a chosen action or closes the layer. Actions with words come first, then the
 * feedback thumbs, which look up their state in the chat store. Clicks pass through the outer
 * element's capture handlers before they reach the mask or a button.
 */
import { useRef, useState } from 'react'
import { feedbackScore } from '@/chat/engine/messages/feedback.ts'
import {
  asFeedbackAction,
  MESSAGE_ACTION_ICONS,
  MESSAGE_ACTION_METRICS,
  type MessageAction,
  messageMenuWidth,
  reportMenuWidth,
} from '@/chat/engine/messages/messageActions.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { useModalKeys } from '@/ui/layers/useModalKeys.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { viewportWidth } from '@/ui/viewportWidth.ts'
import type { ChatLayerOf } from '../controller/actions/ChatLayer.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { placePopover } from '../conversations/placePopover.ts'
import { MESSAGE_ACTION_LABELS } from '../messages/messageActionLabels.ts'
import type { ChatLayerProps } from './ChatLayerProps.ts'

/**
 * Used both to place the menu and as its real height, so the two can't drift apart.
 */
const HEIGHT_PX = 46

/** Beside a pressed bubble or report: what can be done with it. */
export default function BubbleMenu({ layer, controller }: ChatLayerProps<'menu'>) {
  // Without a layer OpenMenu is unmounted, so a menu opened afterwards starts with isPressed
  // false.
  return layer && <OpenMenu layer={layer} controller={controller} />
}

function OpenMenu({ layer, controller }: { layer: ChatLayerOf<'menu'>; controller: ChatController }) {
  const { target, actions, rect } = layer
  const { closeLayer, runMessageAction } = controller.messageActions
  // State instead of a ref: setting the element renders again, and only then does useModalKeys
  // receive it.
  const [menu, setMenu] = useState<HTMLElement | null>(null)
  // The finger that opened the menu leaves a click when it is lifted, on whatever lies under it by then.
  const isPressed = useRef(false)
  useModalKeys(menu, closeLayer)

  // The width is computed from the actions before anything is drawn, so the menu needs no
  // measuring to be placed.
  const width = target.kind === 'report' ? reportMenuWidth(actions) : messageMenuWidth(actions)
  const { left, top, arrow, arrowLeft } = placePopover(width, HEIGHT_PX, rect, viewportWidth(), {
    viewportHeight: window.innerHeight,
  })
  // asFeedbackAction gives null for an action that isn't feedback, so each action lands in exactly
  // one of the two lists.
  const words = actions.filter(action => !asFeedbackAction(action))
  const thumbs = actions.filter(asFeedbackAction)
  const run = (action: MessageAction) => runMessageAction(action, target)

  return (
    <div
      role="none"
      className="fixed inset-0 z-70"
      onPointerDownCapture={() => {
        // Set in the capture phase, before any child handles the press. It stays set for as long
        // as the menu is mounted.
        isPressed.current = true
      }}
      onClickCapture={event => {
        // A click made with the keyboard has a detail of 0 and no pointerdown before it, so it
        // must be let through separately.
        const isByKey = event.detail === 0
        // Stopped during capture, the leftover click reaches neither the mask, which would close
        // the menu at once, nor a button, which would run its action.
        if (!isPressed.current && !isByKey) event.stopPropagation()
      }}
    >
      <div
        role="none"
        className="absolute inset-0 touch-none"
        onClick={closeLayer}
        {...testIdProps('chat.bubble-menu.mask')}
      />
      <div
        ref={setMenu}
        role="menu"
        tabIndex={-1}
        className="absolute flex animate-rise-in items-center justify-center rounded-12 bg-paper-card px-[8px] shadow-sheet outline-none"
        style={{ left, top, width, height: HEIGHT_PX }}
        {...testIdProps('chat.bubble-menu')}
      >
        {arrow && (
          <span
            className="absolute size-[10px] rotate-45 bg-paper-card"
            style={{ left: arrowLeft - 5, [arrow === 'down' ? 'bottom' : 'top']: -4 }}
          />
        )}
        {words.map(action => (
          <button
            key={action}
            type="button"
            role="menuitem"
            className="relative flex h-full min-w-0 flex-1 cursor-pointer items-center justify-center gap-5 whitespace-nowrap font-chat text-[14px] text-ink"
            onClick={() => run(action)}
            {...testIdProps(`chat.bubble-menu.${action}`)}
          >
            <ActionIcon action={action} />
            {MESSAGE_ACTION_LABELS[action]}
          </button>
        ))}
        {words.length > 0 && thumbs.length > 0 && <span className="h-[16px] w-px shrink-0 bg-hair" />}
        {thumbs.map(action => (
          <button
            key={action}
            type="button"
            role="menuitem"
            aria-label={MESSAGE_ACTION_LABELS[action]}
            className="relative flex h-full w-[32px] shrink-0 cursor-pointer items-center justify-center"
            onClick={() => run(action)}
            {...testIdProps(`chat.bubble-menu.${action}`)}
          >
            <ActionIcon action={action} messageId={target.message.id} />
          </button>
        ))}
      </div>
    </div>
  )
}

/** A thumb that the user has given already stands out. */
function ActionIcon({ action, messageId = '' }: { action: MessageAction; messageId?: string }) {
  // Actions with words pass no messageId and look up the empty string; their colour doesn't depend
  // on the result, as feedback is null for them.
  const score = useChatStore(chat => chat.feedbackScores[messageId])
  const feedback = asFeedbackAction(action)
  // A thumb counts as given only if its own score equals the stored one, so with one thumb given
  // the other stays soft.
  const isGiven = feedback !== null && feedbackScore(feedback) === score
  const { iconSize, strokeWidth } = MESSAGE_ACTION_METRICS
  return (
    <Icon
      name={MESSAGE_ACTION_ICONS[action]}
      size={iconSize}
      strokeWidth={strokeWidth}
      color={isGiven ? chromeTones.accent : chromeTones.soft}
    />
  )
}
