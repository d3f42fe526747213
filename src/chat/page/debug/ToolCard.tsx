/*
 * Draws a tool call as a card with a header line and a body for its input and output. While the
 * call runs, the header is a disabled button that tells the tool and its arguments; afterwards it
 * also tells the outcome and toggles the body. Whether the body is open follows from the card mode
 * in the debug store and, between changes, from the user's taps.
 */
import { useState } from 'react'
import { isPlainObject } from '@/shared/values.ts'
import { isToolCardExpanded, type ToolCardMode, useToolDebugStore } from '@/state/toolDebugStore.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { isTruncatedToolOutput } from './toolCallSummary.ts'
import {
  toolArgsSummary,
  toolDisplayName,
  toolStatusGlyph,
  toolStatusText,
  toolValueText,
} from './toolCallTexts.ts'

interface ToolCardProps {
  toolName?: string
  args?: unknown
  status: 'running' | 'done' | 'error'
  /**
   * Shown as the error if `status` says so, else as the output. `ToolCardList` leaves it out while
   * the call runs.
   */
  result?: unknown
}

/** One tool call with its input and output. */
export function ToolCard({ toolName, args, status, result }: ToolCardProps) {
  const mode = useToolDebugStore(({ toolCardMode }) => toolCardMode)
  const isRunning = status === 'running'
  const [isOpen, toggle] = useOpenState(mode, isRunning)
  const isTruncated = isTruncatedToolOutput(result)
  // A cut result takes the place of the status text and is coloured as bad even if the call ended
  // as `done`; the glyph still goes by the status alone.
  const outcome = isTruncated ? '结果已截断' : toolStatusText(isRunning, status === 'done')
  const isBad = isTruncated || status === 'error'

  return (
    <div
      className="rounded-8 border border-hair bg-paper-card font-ui text-12 text-ink-soft"
      data-state={status}
      data-open={isOpen}
      {...testIdProps('chat.tool-card')}
    >
      <button
        type="button"
        disabled={isRunning}
        className="flex w-full items-center gap-6 px-10 py-7 text-left enabled:cursor-pointer"
        onClick={toggle}
        {...testIdProps('chat.tool-card.header')}
      >
        <span className={classNames(status === 'error' && 'text-cinnabar')}>
          {toolStatusGlyph(isRunning, status === 'done')}
        </span>
        {isRunning ? (
          <span className="truncate" {...testIdProps('chat.tool-card.running')}>
            正在 {toolDisplayName(toolName)}… {toolArgsSummary(args)}
          </span>
        ) : (
          <>
            <span className="shrink-0 text-ink">{toolDisplayName(toolName)}</span>
            <span className="min-w-0 flex-1 truncate">{toolArgsSummary(args)}</span>
            <span
              className={classNames('shrink-0', isBad && 'text-cinnabar')}
              {...(isTruncated && testIdProps('chat.tool-card.truncated'))}
            >
              {outcome}
            </span>
            {isOpen ? '▾' : '▸'}
          </>
        )}
      </button>
      {isOpen && (
        <div className="border-hair border-t px-10 py-8" {...testIdProps('chat.tool-card.body')}>
          {isPlainObject(args) && Object.keys(args).length > 0 && <Value label="输入" value={args} />}
          <Value label={status === 'error' ? '错误' : '输出'} value={result} />
        </div>
      )}
    </div>
  )
}

/** A change of the mode, or the end of the call, opens or closes the card; else the user does. */
function useOpenState(mode: ToolCardMode, isRunning: boolean): [isOpen: boolean, toggle: () => void] {
  // Keeps the mode and the running state for which `isOpen` was decided, so that a later render
  // can tell that one of them has changed.
  const [seen, setSeen] = useState({ mode, isRunning, isOpen: isToolCardExpanded(mode, isRunning) })
  const { isOpen } = seen
  // Set during render and not in an effect: React renders again at once, before the browser
  // paints, so the card doesn't flash in its old state. The new mode and running state must be
  // stored too, else this condition would hold again and loop.
  if (seen.mode !== mode || seen.isRunning !== isRunning) {
    // In `default` mode a card that isn't running keeps what it had: a call that ends there takes
    // over the state stored while it ran, and one opened by hand in another mode stays open.
    const keepsState = mode === 'default' && !isRunning
    setSeen({ mode, isRunning, isOpen: keepsState ? isOpen : isToolCardExpanded(mode, isRunning) })
  }
  // A running card is reported as closed whatever is stored, so a stored `true` takes effect only
  // at the end of the call.
  return [isOpen && !isRunning, () => setSeen({ mode, isRunning, isOpen: !isOpen })]
}

const Value = ({ label, value }: { label: string; value: unknown }) => (
  <>
    <p className="text-ink-faint">{label}</p>
    <pre className="mb-6 whitespace-pre-wrap break-all font-mono text-11">{toolValueText(value)}</pre>
  </>
)
