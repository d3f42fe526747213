/*
 * Keeps a debug switch and a tool card mode across visits, together with the rules for which mode
 * comes next and when a card opens by itself.
 */
import { type KvStore, kvStore } from '@/platform/kvStore.ts'
import { asPlainObject, isOneOf } from '@/shared/values.ts'
import { createStore } from './createStore.ts'

/** In the order in which the settings step through them. */
export const TOOL_CARD_MODES = ['default', 'expanded', 'collapsed'] as const
export type ToolCardMode = (typeof TOOL_CARD_MODES)[number]

export const TOOL_CARD_MODE_LABELS: Readonly<Record<ToolCardMode, string>> = {
  default: '默认折叠',
  expanded: '全部展开',
  collapsed: '整合摘要',
}

export interface ToolDebugStore {
  toolDebugEnabled: boolean
  toolCardMode: ToolCardMode
  setToolDebugEnabled(toolDebugEnabled: boolean): void
  setToolCardMode(toolCardMode: ToolCardMode): void
  cycleToolCardMode(): void
}

export function nextToolCardMode(mode: ToolCardMode): ToolCardMode {
  // Past the last mode ?? starts over: 'collapsed' is at 2, there is nothing at 3, so 'default'
  // follows.
  return TOOL_CARD_MODES[TOOL_CARD_MODES.indexOf(mode) + 1] ?? 'default'
}

/** Whether the chat opens a tool's card by itself. */
export function isToolCardExpanded(mode: ToolCardMode, running: boolean): boolean {
  // A running tool's card isn't opened even in 'expanded'; that waits until running is false.
  return !running && mode === 'expanded'
}

export const createToolDebugStore = (kv: KvStore) =>
  createStore<ToolDebugStore>(
    (set, get) => ({
      toolDebugEnabled: false,
      toolCardMode: 'default',
      setToolDebugEnabled: toolDebugEnabled => set({ toolDebugEnabled }),
      setToolCardMode: toolCardMode => set({ toolCardMode }),
      cycleToolCardMode: () => set({ toolCardMode: nextToolCardMode(get().toolCardMode) }),
    }),
    {
      name: 'tavik.tool-debug',
      persist: {
        kv,
        version: 1,
        partialize: ({ toolDebugEnabled, toolCardMode }) => ({ toolDebugEnabled, toolCardMode }),
        merge(stored, current) {
          const { toolDebugEnabled, toolCardMode } = asPlainObject(stored) ?? {}
          // Spreading false adds nothing, so each field that fails its check keeps its current
          // value: a stored { toolDebugEnabled: 'yes', toolCardMode: 'expanded' } changes only the
          // mode.
          return {
            ...current,
            ...(typeof toolDebugEnabled === 'boolean' && { toolDebugEnabled }),
            ...(isOneOf(TOOL_CARD_MODES, toolCardMode) && { toolCardMode }),
          }
        },
      },
    },
  )

export const useToolDebugStore = createToolDebugStore(kvStore)
