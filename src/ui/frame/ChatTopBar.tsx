/*
 * Draws the top bar of the chat: one button on the left for back or menu, a title to tap with an
 * optional subtitle, and the voice switch on the right. It holds no state. Taps go straight to the
 * caller's handlers, and what is shown follows from the props. The two buttons are positioned
 * absolutely, so the title stays centred between them whatever its length.
 */
import type { ReactNode } from 'react'
import { Icon } from '../Icon.tsx'
import { TapBox } from '../TapBox.tsx'
import { testIdProps } from '../testIdProps.ts'
import { navBarMetrics } from '../tokens/navBarMetrics.ts'
import { chromeTones, voiceToggleColor } from './chromeTones.ts'

interface ChatTopBarProps {
  title: string
  /**
   * Lets taps pass through, and an empty one leaves no row behind.
   */
  subtitle?: ReactNode
  onMenu?: () => void
  /** Takes the place of the menu button. */
  onBack?: () => void
  /**
   * Without it the title looks the same, chevron included, and a tap does nothing.
   */
  onTitle?: () => void
  /**
   * The caller's state, which sets the icon, its colour, `aria-pressed` and `data-voice-on`
   * together.
   */
  voiceOn: boolean
  /**
   * Gets no argument: the caller turns `voiceOn` around itself.
   */
  onVoice?: () => void
  theme?: string
  headerTestId?: string
  titleTestId?: string
}

const { controlSizePx, iconSizePx, titleFontSizePx, paddingBottomPx } = navBarMetrics
const SIDE_INSET_PX = 10
/**
 * Padding on both sides of the title, as wide as a button and its distance from the edge, so that
 * a long title is cut off before it runs under a button.
 */
const TITLE_INSET_PX = SIDE_INSET_PX + controlSizePx

/**
 * `top-0` counts from the row inside the header, which begins below the padding for the safe area.
 */
const CONTROL_CLASS = 'tap-area absolute top-0 z-10 flex cursor-pointer items-center justify-center'
/**
 * Shared by both buttons, which add only their `left` or `right`, so they stay the same size.
 */
const controlBox = { width: controlSizePx, height: controlSizePx }

/**
 * `onBack` decides everything about the left button at once: test id, label, class, icon and
 * handler. When both handlers are given, `onMenu` is never called.
 */
export function ChatTopBar({
  title,
  subtitle,
  onMenu,
  onBack,
  onTitle,
  voiceOn,
  onVoice,
  headerTestId,
  titleTestId,
}: ChatTopBarProps) {
  // The row has a minimum height and no fixed one, so that larger text or a subtitle can make the
  // bar taller.
  return (
    <header
      {...(headerTestId && testIdProps(headerTestId))}
      className="tv-chat-top-bar safe-pt-chat relative z-10 border-hair border-b bg-paper"
    >
      {/* Grows with the system's font. */}
      <div
        className="relative flex flex-col items-center"
        style={{
          minHeight: controlSizePx + paddingBottomPx,
          paddingBottom: paddingBottomPx,
          paddingInline: TITLE_INSET_PX,
        }}
      >
        <button
          type="button"
          {...testIdProps(onBack ? 'chat.topbar.back' : 'chat.topbar.menu')}
          aria-label={onBack ? '返回' : '菜单'}
          className={`${onBack ? 'tv-chat-top-bar-back' : 'tv-chat-top-bar-menu'} ${CONTROL_CLASS}`}
          style={{ ...controlBox, left: SIDE_INSET_PX }}
          onClick={() => (onBack ?? onMenu)?.()}
        >
          <Icon
            name={onBack ? 'chevron-left' : 'menu-2'}
            color={chromeTones.ink}
            size={iconSizePx}
            strokeWidth={2}
          />
        </button>

        <div className="tv-chat-top-bar-title flex min-w-0 max-w-full flex-1 items-center">
          <TapBox
            {...testIdProps('chat.topbar.title-tap')}
            className="tv-chat-top-bar-title-tap tap-area relative flex min-w-0 cursor-pointer items-center px-10"
            onClick={() => onTitle?.()}
          >
            <span
              {...(titleTestId && testIdProps(titleTestId))}
              className="truncate text-center font-chat text-ink leading-[1.2] tracking-[0.5px]"
              style={{ fontSize: titleFontSizePx }}
            >
              {title}
            </span>
            <Icon
              name="chevron-right"
              color={chromeTones.muted}
              size={13}
              strokeWidth={2.1}
              className="ml-[2px]"
            />
          </TapBox>
        </div>
        {subtitle && (
          <div className="tv-chat-top-bar-subtitle pointer-events-none -mt-[3px] flex leading-none">
            {subtitle}
          </div>
        )}

        <button
          type="button"
          {...testIdProps('chat.topbar.voice')}
          data-voice-on={voiceOn ? '1' : '0'}
          aria-label="语音播报"
          aria-pressed={voiceOn}
          className={`tv-chat-top-bar-voice ${CONTROL_CLASS}`}
          style={{ ...controlBox, right: SIDE_INSET_PX }}
          onClick={() => onVoice?.()}
        >
          <Icon
            name={voiceOn ? 'sound-on' : 'sound-off'}
            color={voiceToggleColor(voiceOn)}
            size={iconSizePx}
            strokeWidth={1.9}
          />
        </button>
      </div>
    </header>
  )
}
