import { useLlmIoDebugStore } from '@/state/llmIoDebugStore.ts'
import { useToolDebugStore } from '@/state/toolDebugStore.ts'
import { useLateComponent } from './useLateComponent.ts'

/** What developers see beside the conversation; null for everybody else, who never load it. */
export function useChatDebug() {
  const isAvailable = useLlmIoDebugStore(({ llmDebugAvailable }) => llmDebugAvailable)
  const showsTools = useToolDebugStore(({ toolDebugEnabled }) => toolDebugEnabled)
  const showsModel = useLlmIoDebugStore(({ llmIoDebugEnabled }) => llmIoDebugEnabled)
  const isOn = isAvailable && (showsTools || showsModel)
  const ChatDebug = useLateComponent(() => import('../debug/ChatDebug.tsx'), isOn || null)
  return isOn ? ChatDebug : null
}
