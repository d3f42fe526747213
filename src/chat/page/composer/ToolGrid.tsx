/*
 * Lays out tools in a grid of four columns, each a button with a boxed icon above its label.
 * `ToolsPanel` draws one grid for a short list, or one for each page of a longer one.
 */
import { Icon } from '@/ui/Icon.tsx'
import { isIconName } from '@/ui/icons/iconName.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

export interface ComposerTool {
  /**
   * Must be unique within a grid: it is the React key and part of the class name and test id.
   */
  id: string
  label: string
  /**
   * Any string is accepted, but one that `isIconName` rejects leaves the box empty.
   */
  icon: string
  onClick: () => void
}

export const ToolGrid = ({ tools, tid }: { tools: readonly ComposerTool[]; tid: string }) => (
  <div className="grid w-full shrink-0 snap-start grid-cols-4 content-start gap-y-14" {...testIdProps(tid)}>
    {tools.map(({ id, label, icon, onClick }) => (
      <button
        key={id}
        type="button"
        className={`tv-tool-action-${id} flex cursor-pointer flex-col items-center gap-6`}
        onClick={onClick}
        {...testIdProps(`chat.tool-action.${id}`)}
      >
        <span className="flex size-54 items-center justify-center rounded-14 border border-hair bg-paper-card">
          {isIconName(icon) && <Icon name={icon} size={24} strokeWidth={1.7} color="ink-warm-70" />}
        </span>
        <span className="font-ui text-12 text-ink-soft">{label}</span>
      </button>
    ))}
  </div>
)
