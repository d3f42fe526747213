/*
 * Switches the composer between text and voice input. Icon and label name the mode that a tap
 * leads to, not the current one: a keyboard shows during voice input.
 */
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { composerControlClass } from './composerControlClass.ts'

/**
 * A ban removes the click handler as well as dimming the button, because the keyboard can still
 * reach it.
 */
interface VoiceToggleProps {
  controller: ChatController
  isBanned: boolean
}

/** Between typing and speaking. */
export function VoiceToggle({ controller: { useChatPage, voice }, isBanned }: VoiceToggleProps) {
  const isVoiceInput = useChatPage(page => page.isVoiceInput)
  return (
    <button
      type="button"
      aria-label={isVoiceInput ? '切换到文字输入' : '切换到语音输入'}
      aria-disabled={isBanned}
      className={composerControlClass(isBanned)}
      onClick={isBanned ? undefined : voice.toggleVoiceInputMode}
      {...testIdProps('chat.input-mode-toggle')}
    >
      <Icon name={isVoiceInput ? 'keyboard' : 'mic'} size={22} strokeWidth={1.8} color="ink-warm-70" />
    </button>
  )
}
