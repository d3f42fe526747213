import { composerSkillItems } from '@/chat/engine/launch/composerItems.ts'
import { useSkillAvailability } from '@/state/hooks/skillHooks.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import type { ChatController } from '../controller/createChatController.ts'
import type { ComposerTool } from './ToolGrid.tsx'

/** What the "+" offers. A skill would begin a ritual, and no screen can end one yet. */
export function useComposerTools({ composerPanel, sending }: ChatController) {
  const isSignedIn = useSessionStore(({ token }) => token !== null)
  const { data, isLoading } = useSkillAvailability(isSignedIn)
  const items = composerSkillItems([], data?.guanxiangEntryAllowed === true)
  const tools = items.map(
    ({ id, label, icon, sourceType }): ComposerTool => ({
      id,
      label,
      icon,
      onClick: () =>
        void sending.pickImages(sourceType).then(() => composerPanel.dispatch({ type: 'close-panel' })),
    }),
  )
  return { tools, isLoading }
}
