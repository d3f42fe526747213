/*
 * Turns the user's skill availability into the list of tools that the panel draws, each with its
 * own click handler. Ritual items launch their skill, the picture item opens the picker, and an
 * entry for choosing a report is added at the end. `isLoading` is handed on so that the caller can
 * tell a preliminary list from a settled one.
 */
import { requireLogin } from '@/navigation/requireLogin.ts'
import { loadRitualScreens } from '@/rituals/overlay/loadRitualScreens.ts'
import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useSkillAvailability } from '@/state/hooks/skillHooks.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import type { ChatController } from '../controller/createChatController.ts'
import {
  appendGuanxiangItem,
  COMPOSER_REPORT_ITEM_ID,
  type ComposerItem,
  composerSkillItems,
  GUANXIANG_ITEM,
} from './composerItems.ts'
import type { ComposerTool } from './ToolGrid.tsx'

/** What the "+" offers: pictures, rituals, and reports to speak about. */
export function useComposerTools({ composerPanel, launchSkill, messageActions, sending }: ChatController) {
  const isSignedIn = useSessionStore(({ token }) => token !== null)
  const { data, isLoading } = useSkillAvailability(isSignedIn)
  // Compared with true, so pictures and the guanxiang item stay out until the answer has arrived.
  // The other skills do show meanwhile, as a missing `enabled` list restricts nothing.
  const mayShowPhotos = data?.guanxiangEntryAllowed === true
  const items = appendGuanxiangItem(
    composerSkillItems(data?.enabled, mayShowPhotos),
    GUANXIANG_ITEM,
    mayShowPhotos,
  )

  async function use({ mode, skillTypeId, sourceType }: ComposerItem) {
    if (mode && skillTypeId) {
      // They arrive while the master still speaks.
      loadRitualScreens(skillTypeId).catch(() => {})
      // Doesn't wait for the screens requested above, and their failure is swallowed, so the
      // launch goes on either way.
      await launchSkill({ mode })
    } else {
      // The panel stays open until the picking has ended, and closes only if it didn't throw.
      await sending.pickImages(sourceType)
      composerPanel.dispatch({ type: 'close-panel' })
    }
  }

  const tools = items.map((item): ComposerTool => ({ ...item, onClick: () => void use(item) }))
  const selectReport: ComposerTool = {
    id: COMPOSER_REPORT_ITEM_ID,
    label: '选择报告',
    icon: 'report-fill',
    onClick() {
      // Closes before the login check, so the panel is also gone for a user who turns out not to
      // be signed in.
      composerPanel.dispatch({ type: 'close-panel' })
      if (requireLogin(CHAT_PAGE_PATH)) messageActions.selectReport()
    },
  }
  // The report entry depends on no permission, so the list is never empty.
  return { tools: [...tools, selectReport], isLoading }
}
