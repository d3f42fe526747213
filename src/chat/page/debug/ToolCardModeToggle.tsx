/*
 * Shows the current tool card mode as a button and asks the debug store for the next one at each
 * tap; the tool cards read the mode from the same store and follow it.
 */
import { TOOL_CARD_MODE_LABELS, useToolDebugStore } from '@/state/toolDebugStore.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

export function ToolCardModeToggle() {
  const { toolCardMode, cycleToolCardMode } = useToolDebugStore()
  return (
    <div className="flex shrink-0 justify-center border-hair border-b py-4">
      <button
        type="button"
        className="cursor-pointer rounded-full border border-hair px-14 py-5 font-ui text-12 text-ink-soft"
        data-mode={toolCardMode}
        onClick={cycleToolCardMode}
        {...testIdProps('chat.tool-card-mode-toggle')}
      >
        {TOOL_CARD_MODE_LABELS[toolCardMode]}
      </button>
    </div>
  )
}
