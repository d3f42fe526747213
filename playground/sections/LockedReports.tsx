/*
 * Shows the placeholder of a locked report while busy, while being unlocked, and in two stages of
 * recovering a payment. Unlocking does nothing here, and dismissing only raises a toast, so each
 * example keeps its state.
 */
import { notifier } from '@/platform/notifier.ts'
import { LockedReportPlaceholder } from '@/reports/frame/locked/LockedReportPlaceholder.tsx'
import { Example } from '../Example.tsx'

/**
 * Has no accessStatus of its own; the second example adds "unlocking" to a copy, which leaves the
 * others as they are.
 */
const INFO = {
  artifactId: 'a',
  skillName: 'skill.bazi',
  title: '生辰报告',
  subjectLabel: '妈妈',
  generatedAt: '2026-06-05T08:00:00Z',
}

/** What a report page shows before the report is unlocked. */
export const LockedReports = () => (
  <div className="flex flex-col gap-24">
    <Example label="busy">
      <LockedReportPlaceholder info={INFO} busy onUnlock={() => {}} />
    </Example>
    <Example label="being unlocked">
      <LockedReportPlaceholder
        info={{ ...INFO, accessStatus: 'unlocking' }}
        busy={false}
        onUnlock={() => {}}
      />
    </Example>
    {(['confirming', 'stale'] as const).map(stage => (
      <Example key={stage} label={`a payment for it: ${stage}`}>
        <LockedReportPlaceholder
          info={INFO}
          busy={false}
          onUnlock={() => {}}
          paymentRecoveryStage={stage}
          onPaymentRecoveryDismiss={() => notifier.toast('dismissed')}
        />
      </Example>
    ))}
  </div>
)
