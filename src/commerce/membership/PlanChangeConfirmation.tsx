/*
 * Shows the dialog that asks before a membership plan is changed, with its texts taken from the
 * pending change.
 */
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import type { usePlanChange } from './usePlanChange.ts'

export function PlanChangeConfirmation({ planChange }: { planChange: ReturnType<typeof usePlanChange> }) {
  const { change, confirm, dismiss } = planChange
  // Without a change the dialog stays mounted but hidden, so the texts need these fallbacks.
  const { title = '', body, ok, keep } = change?.dialog ?? {}
  return (
    <ConfirmDialog
      visible={change !== null}
      title={title}
      message={body}
      confirmLabel={ok}
      cancelLabel={keep}
      tone="danger"
      onConfirm={confirm}
      onClose={dismiss}
    />
  )
}
