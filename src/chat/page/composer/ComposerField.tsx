/*
 * Shows the text being written and passes typing, focus and touches on to the controller. The text
 * makes a round trip: handleInput gives it to typeText, and the field shows what the chat store
 * then holds as composing. Touches on the frame and focus in the field go to the panel as separate
 * events, so it can tell where a gesture began and ended.
 */
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { classNames } from '@/ui/classNames.ts'
import { TextField } from '@/ui/fields/TextField.tsx'
import type { ChatController } from '../controller/createChatController.ts'
import { composerPlaceholder } from '../controller/sending/composerViews.ts'

const MAX_HEIGHT_PX = 120

interface ComposerFieldProps {
  controller: ChatController
  isBanned: boolean
  onSubmit: () => void
}

/** The only part that is drawn again with every key. */
export function ComposerField({ controller, isBanned, onSubmit }: ComposerFieldProps) {
  // Taken off its object and called alone, so dispatch must not depend on "this".
  const { dispatch } = controller.composerPanel
  const text = useChatStore(({ composing }) => composing)
  // With no pending question the comparison gives false, so the red frame shows only for a
  // question of the ritual kind.
  const isAsked = useChatStore(({ pendingAskInput }) => pendingAskInput?.ritualMinggua === true)
  const placeholder = controller.useChatPage(({ place }) => composerPlaceholder(place, isBanned))

  // Each change of the text closes the tools panel before the text is stored.
  function handleInput(typed: string) {
    dispatch({ type: 'close-panel' })
    controller.sending.typeText(typed)
  }

  // The padding makes one line fill the frame: at 16px and a line height of 1.5 a line takes 24px,
  // (38 - 24) / 2 gives 7px above and below, and the two borders bring 38px to the frame's 40px.
  return (
    <div
      className={classNames(
        'flex min-h-[40px] min-w-0 flex-1 items-center rounded-20 border bg-paper-card transition-colors',
        isAsked ? 'tv-chat-composer-textarea-shell--ask border-cinnabar' : 'border-hair',
      )}
      onTouchStart={() => dispatch({ type: 'input-touch-start' })}
      onTouchEnd={() => dispatch({ type: 'input-touch-end' })}
      onTouchCancel={() => dispatch({ type: 'input-touch-cancel' })}
    >
      <TextField
        multiline
        value={text}
        onInput={handleInput}
        onConfirm={isBanned ? undefined : onSubmit}
        onFocus={() => dispatch({ type: 'input-focus' })}
        onBlur={() => dispatch({ type: 'input-blur' })}
        placeholder={placeholder}
        disabled={isBanned}
        maxHeight={MAX_HEIGHT_PX}
        confirmType="send"
        confirmHold
        // A single line is as high as its frame: a tap anywhere in it writes.
        className="px-14 py-[calc((38px-1.5em)/2)] font-chat! text-16 leading-[1.5]"
        testId="chat.text-input"
      />
    </div>
  )
}
