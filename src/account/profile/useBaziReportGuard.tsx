import { useState } from 'react'
import { useStillOpen } from '@/pagestack/useStillOpen.ts'
import { notifier } from '@/platform/notifier.ts'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'
import { reloadSubjectReports } from '@/state/hooks/reportHooks.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import { saveFailureWords } from '../subjects/saveFailureWords.ts'
import { BIRTH_EDIT_VOIDS_BAZI_NOTICE, changesBirthChart, voidsBaziReport } from './birthEdits.ts'

type SaveSubject = (body: SubjectBody) => Promise<void>

export interface BaziReportGuard {
  /** `onRecord` is the person as the server has them: nobody for a new one. */
  submit(body: SubjectBody, save: SaveSubject, onRecord: Subject | null | undefined): Promise<void>
}

/**
 * Asks before an edit voids the person's birth-chart report. `submit` saves at once where no report is at stake, and
 * fails where the user has left before they could be asked. What `save` rejects with reaches the form, or a toast once
 * the dialog has taken over.
 */
export function useBaziReportGuard() {
  const [waiting, setWaiting] = useState<{ body: SubjectBody; save: SaveSubject } | null>(null)
  const isStillOpen = useStillOpen()

  async function confirm() {
    setWaiting(null)
    if (!waiting) return
    const startedIn = currentSessionNumber()
    try {
      await waiting.save(waiting.body)
    } catch (error) {
      if (startedIn === currentSessionNumber()) notifier.toast(saveFailureWords(error, isStillOpen()))
    }
  }

  return {
    async submit(body: SubjectBody, save: SaveSubject, onRecord: Subject | null = null) {
      const startedIn = currentSessionNumber()
      const isAtStake = await isReportAtStake(body, onRecord)
      // Neither the edit nor its failure concerns whoever has signed in meanwhile.
      if (startedIn !== currentSessionNumber()) return
      if (!isAtStake) await save(body)
      else if (isStillOpen()) setWaiting({ body, save })
      else throw new Error('Nobody is there to be asked')
    },
    dialog: (
      <ConfirmDialog
        visible={waiting !== null}
        title="原生辰报告将作废"
        message={BIRTH_EDIT_VOIDS_BAZI_NOTICE}
        cancelLabel="再想想"
        confirmLabel="仍要保存"
        onConfirm={confirm}
        onClose={() => setWaiting(null)}
      />
    ),
  }
}

async function isReportAtStake(body: SubjectBody, onRecord: Subject | null): Promise<boolean> {
  if (!onRecord || !changesBirthChart(body, onRecord)) return false
  const reports = await reloadSubjectReports(onRecord.id).catch(() => null)
  // Without the list: better one question too many than a report lost.
  return !reports || voidsBaziReport(onRecord, body, reports.items)
}
