/*
 * Lays out the foot of the chat page and joins its parts through the controller they share.
 * Notices and topic chips come first; below them stands either the guide's chips or the input row
 * with its tools panel. The text field and the send button both send through submit. The panel's
 * state lives in controller.composerPanel, which Composer, the field, the toggle and the panel
 * itself all receive, so changes go through its dispatch.
 */
import type { MouseEvent } from 'react'
import { useEffect } from 'react'
import { usePageHide } from '@/pagestack/usePageShow.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { useLateComponent } from '../layout/useLateComponent.ts'
import { ComposerField } from './ComposerField.tsx'
import { ComposerNotices } from './ComposerNotices.tsx'
import { SendButton } from './SendButton.tsx'
import { TalkButton } from './TalkButton.tsx'
import { ToolsPanel } from './ToolsPanel.tsx'
import { ToolsToggle } from './ToolsToggle.tsx'
import { TopicRecoChips } from './TopicRecoChips.tsx'
import { useComposerTools } from './useComposerTools.ts'
import { usePlusHint } from './usePlusHint.ts'
import { VoiceToggle } from './VoiceToggle.tsx'

/** The foot of the chat page: what the next message refers to, its text, and the tools that open below. */
export function Composer({ controller }: { controller: ChatController }) {
  const panel = controller.composerPanel
  const isVoiceInput = controller.useChatPage(page => page.isVoiceInput)
  // The notice is compared with null, so an empty notice still counts as a ban here.
  const isBanned = useSessionStore(({ bannedNotice }) => bannedNotice !== null)
  const guide = controller.useChatPage(page => page.guide)
  // The chips' code is imported apart from the page. Until it has arrived Chips is empty, and the
  // box of a fixed least height keeps the foot from jumping. A ban outranks the guide: the normal
  // row comes back, with its parts told of the ban.
  const Chips = useLateComponent(() => import('./OnboardingChips.tsx'), guide)
  // The toggle is already drawn while the tools load, with isHidden set, and goes away if loading
  // ends with an empty list.
  const { tools, isLoading } = useComposerTools(controller)
  const plusHint = usePlusHint(controller)

  // Runs on mount too, so a user who is already banned starts with the panel collapsed, and one
  // who is banned while it is open has it closed.
  useEffect(() => {
    if (isBanned) panel.dispatch({ type: 'collapse', reason: 'banned' })
  }, [isBanned, panel])
  usePageHide(() => panel.dispatch({ type: 'collapse', reason: 'page-hidden' }))

  // The panel closes first and doesn't wait for the message: the promise of submitComposer is left
  // to run by itself.
  function submit() {
    panel.dispatch({ type: 'close-panel' })
    void controller.sending.submitComposer()
  }

  return (
    <div
      className="safe-pb-chat relative z-10 shrink-0 border-hair border-t bg-paper px-10 pt-8"
      {...testIdProps('chat.composer')}
    >
      <div className="mx-auto max-w-700">
        <div role="none" onMouseDown={keepKeyboard}>
          <ComposerNotices controller={controller} />
          <TopicRecoChips controller={controller} />
        </div>
        {guide && !isBanned ? (
          <div className="min-h-46">{Chips && <Chips {...guide} onPick={controller.guide.pick} />}</div>
        ) : (
          <>
            <div className="flex items-end gap-6" {...testIdProps('chat.composer-row')}>
              <VoiceToggle controller={controller} isBanned={isBanned} />
              {isVoiceInput ? (
                <TalkButton controller={controller} isBanned={isBanned} />
              ) : (
                <ComposerField controller={controller} isBanned={isBanned} onSubmit={submit} />
              )}
              {!isBanned && (tools.length > 0 || isLoading) && (
                <ToolsToggle panel={panel} hint={plusHint} isHidden={isLoading} />
              )}
              <div role="none" onMouseDown={keepKeyboard}>
                <SendButton controller={controller} isBanned={isBanned} onSend={submit} />
              </div>
            </div>
            <ToolsPanel panel={panel} tools={tools} />
          </>
        )}
      </div>
    </div>
  )
}

/** For what stands around the text field: a tap there may not take the focus from it, or the keyboard closes. */
const keepKeyboard = (event: MouseEvent) => event.preventDefault()
