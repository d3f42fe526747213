/*
 * Draws the plus button that opens and closes the tools panel, turning the plus by 45 degrees into
 * a cross while it is open. The open state is read from the panel's store, and a tap only
 * dispatches the toggle. While the hint is due and the panel is closed, a pulsing halo and the
 * accent colour draw attention to the button.
 */
import { classNames } from '@/ui/classNames.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ComposerPanel } from '../controller/composerPanel/createComposerPanel.ts'
import { composerControlClass } from './composerControlClass.ts'
import type { PlusHint } from './usePlusHint.ts'

interface ToolsToggleProps {
  panel: ComposerPanel
  hint: PlusHint
  /** Its place is kept until it's known whether there are tools: the text field must not change its width. */
  isHidden: boolean
}

export function ToolsToggle({ panel: { usePanel, dispatch }, hint, isHidden }: ToolsToggleProps) {
  const isOpen = usePanel(({ mode }) => mode === 'panel')
  // A panel opened without this button hides the halo too, but the hint stays due and the halo
  // returns on closing.
  const isShining = hint.isDue && !isOpen

  function handleClick() {
    dispatch({ type: 'toggle-panel' })
    // The condition spares later taps a needless write, since `markSeen` also stores the mark.
    if (hint.isDue) hint.markSeen()
  }

  return (
    <button
      type="button"
      aria-label="更多工具"
      aria-expanded={isOpen}
      className={classNames(composerControlClass(), isHidden && 'invisible')}
      onClick={handleClick}
      {...testIdProps('chat.tools-toggle')}
    >
      {isShining && (
        <span className="tv-plus-halo absolute inset-3 animate-ink-pulse rounded-full bg-ochre-10 ring-2 ring-ochre-35" />
      )}
      <span className={classNames('relative flex transition-[rotate] duration-200', isOpen && 'rotate-45')}>
        <Icon
          name="plus"
          size={24}
          strokeWidth={1.8}
          color={isShining ? chromeTones.accent : chromeTones.soft}
        />
      </span>
    </button>
  )
}
