import { useEffect, useMemo, useState } from 'react'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { paymentBuildAdapter } from '../context/paymentBuildAdapter.ts'
import { enqueueExplicitCancel } from '../explicitCancel/explicitCancelOutbox.ts'
import { createPaymentReadiness } from './createPaymentReadiness.ts'
import { canStartPayment, paymentReadinessNotice } from './paymentReadinessState.ts'

export type PaymentReadiness = ReturnType<typeof usePaymentReadiness>

/**
 * Every page that can pay holds one. Asking for a context may open WeChat: where that is needed only
 * now and then, begin with `enabled` false. The operations always speak of the newest context.
 */
export function usePaymentReadiness(flow: string, enabled = true) {
  const [readiness] = useState(() =>
    createPaymentReadiness({
      flow,
      adapter: paymentBuildAdapter,
      reportExplicitCancel: enqueueExplicitCancel,
    }),
  )
  const isVisible = usePageVisible()
  useEffect(() => readiness.setInSight(isVisible), [readiness, isVisible])
  useEffect(() => {
    readiness.start(enabled)
    return readiness.stop
  }, [readiness, enabled])

  const snapshot = readiness.useSnapshot()
  return useMemo(() => {
    const { state, context, generation } = snapshot
    return {
      state,
      context,
      generation,
      paymentUnavailableMessage: context?.paymentUnavailableMessage,
      /** For every preview, offer list and checkout; absent while there is no context. */
      options: context ? { paymentContextGrantToken: context.grantToken } : undefined,
      notice: paymentReadinessNotice(snapshot),
      ctaEnabled: canStartPayment(snapshot),
      handoffWithoutGrant: state === 'handoff_ready',
      isGenerationCurrent: readiness.isGenerationCurrent,
      refresh: readiness.refresh,
      freshCheckoutProof: readiness.freshCheckoutProof,
      launch: readiness.launch,
      finishLaunch: readiness.finishLaunch,
      settleServerTruth: readiness.settleServerTruth,
    }
  }, [readiness, snapshot])
}
