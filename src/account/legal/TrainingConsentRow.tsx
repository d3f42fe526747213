/*
 * Lets the user grant or withdraw consent to the use of their data. The switch shows what the
 * consent query holds, not what was tapped last. Granting is sent at once, while withdrawing first
 * goes through a dialog.
 */
import { useState } from 'react'
import { useTrainingConsent, useUpdateTrainingConsent } from '@/state/hooks/trainingConsentHooks.ts'
import { classNames } from '@/ui/classNames.ts'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import { LegalDocLink } from './LegalDocLink.tsx'

/** Whether the user's data may improve the service. Switching it off deletes data, so it asks first. */
export function TrainingConsentRow() {
  const consent = useTrainingConsent()
  const update = useUpdateTrainingConsent()
  const [isAsking, setAsking] = useState(false)
  // Until an answer has arrived data is undefined, and the switch shows as off.
  const isGranted = consent.data?.granted === true

  const handleSwitch = () => {
    // A tap means the opposite of isGranted, which is not reliable while the state is loading or a
    // change is under way. Such taps are dropped.
    if (consent.isLoading || update.isPending) return
    if (isGranted) setAsking(true)
    else update.mutate({ granted: true })
  }

  return (
    <section className="mt-18 flex items-center gap-14 px-2">
      <div className="flex-1">
        <h2 className="font-serif text-16 text-ink">用于改进服务</h2>
        <p className="mt-4 font-sans text-11 text-ink-ghost leading-[1.65]">
          用你的对话、报告与档案等资料改进 AI 解读质量，默认开启、可随时关闭，详见
          <LegalDocLink doc="privacy" />
        </p>
      </div>
      <button
        type="button"
        role="switch"
        aria-checked={isGranted}
        aria-label="用于改进服务"
        className={classNames(
          'relative h-26 w-44 shrink-0 rounded-13 transition-colors duration-250',
          isGranted ? 'bg-cinnabar' : 'bg-hair',
          consent.isLoading && 'opacity-45',
        )}
        onClick={handleSwitch}
      >
        <span
          className={classNames(
            'absolute top-3 left-3 size-20 rounded-full bg-on-fill transition-transform duration-250',
            isGranted && 'translate-x-18',
          )}
        />
      </button>
      <ConfirmDialog
        visible={isAsking}
        title="确定关闭？"
        message="关闭后,已用于改进服务的对话数据将被清除,且不可恢复。确定关闭?"
        confirmLabel="确定"
        tone="danger"
        onClose={() => setAsking(false)}
        onConfirm={() => {
          // The dialog closes without waiting for the request. The switch itself moves only when
          // consent.data changes.
          setAsking(false)
          update.mutate({ granted: false })
        }}
      />
    </section>
  )
}
