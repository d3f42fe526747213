/*
 * Draws two switches for debug output in the settings, each reading and flipping a flag in its own
 * store. The section shows nothing unless the store for the LLM output says that debugging is
 * available.
 */
import { useLlmIoDebugStore } from '@/state/llmIoDebugStore.ts'
import { useToolDebugStore } from '@/state/toolDebugStore.ts'
import { SettingsRow } from './SettingsRow.tsx'
import { SettingsSection } from './SettingsSection.tsx'

/** What a development server lets the chat show beyond the conversation. */
export function DebugSection() {
  // Both stores are read before the early return below, since React needs the same hooks to run in
  // each render.
  const { toolDebugEnabled, setToolDebugEnabled } = useToolDebugStore()
  const { llmDebugAvailable, llmIoDebugEnabled, setLlmIoDebugEnabled } = useLlmIoDebugStore()

  // This one flag hides the tool switch too, although that switch belongs to the other store.
  // Hiding the section leaves both settings as they were.
  if (!llmDebugAvailable) return null
  return (
    <SettingsSection title="调试" dashed>
      <SettingsRow
        first
        soft
        label="调试"
        trailing={<SwitchState isOn={toolDebugEnabled} />}
        onClick={() => setToolDebugEnabled(!toolDebugEnabled)}
        rowTestId="settings.tool-debug-toggle"
      />
      <SettingsRow
        soft
        label="LLM 调试"
        trailing={<SwitchState isOn={llmIoDebugEnabled} />}
        onClick={() => setLlmIoDebugEnabled(!llmIoDebugEnabled)}
        rowTestId="settings.llm-io-debug-toggle"
      />
    </SettingsSection>
  )
}

const SwitchState = ({ isOn }: { isOn: boolean }) =>
  isOn ? (
    <span className="text-14 text-cinnabar">已开</span>
  ) : (
    <span className="text-14 text-ink-ghost">已关</span>
  )
