import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ComposerPanel } from '../controller/composerPanel/createComposerPanel.ts'

interface ToolsToggleProps {
  panel: ComposerPanel
  /** Its place is kept until it's known whether there are tools: the text field must not change its width. */
  isHidden: boolean
}

export function ToolsToggle({ panel: { usePanel, dispatch }, isHidden }: ToolsToggleProps) {
  const isOpen = usePanel(({ mode }) => mode === 'panel')
  return (
    <button
      type="button"
      aria-label="更多工具"
      aria-expanded={isOpen}
      className={classNames(
        'tap-area relative flex size-[40px] shrink-0 cursor-pointer items-center justify-center rounded-full active:bg-paper-3',
        isHidden && 'invisible',
      )}
      onClick={() => dispatch({ type: 'toggle-panel' })}
      {...testIdProps('chat.tools-toggle')}
    >
      <span className={classNames('flex transition-[rotate] duration-200', isOpen && 'rotate-45')}>
        <Icon name="plus" size={24} strokeWidth={1.8} color="ink-warm-70" />
      </span>
    </button>
  )
}
