/*
 * Draws the two dialogs of the consent question: one asks it, the other offers to reload or go on
 * when its state couldn't be loaded. The value of question shows at most one of them.
 */
import { ConfirmDialog } from '@/ui/ConfirmDialog.tsx'
import { TrainingConsentDialog } from './TrainingConsentDialog.tsx'
import type { useConsentQuestion } from './useConsentQuestion.ts'

export const ConsentDialogs = ({ question, ...consent }: ReturnType<typeof useConsentQuestion>) => (
  <>
    <TrainingConsentDialog
      visible={question === 'open'}
      pending={consent.isSaving}
      onSettle={consent.settle}
    />
    <ConfirmDialog
      visible={question === 'failed'}
      title="授权状态加载失败"
      message="可重试，或继续使用并保持未授权状态。"
      cancelLabel="继续使用"
      confirmLabel={consent.isReloading ? '重试中' : '重试'}
      onConfirm={consent.reload}
      onClose={consent.dismissFailure}
    />
  </>
)
