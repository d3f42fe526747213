/*
 * Ties a purchase run to the life of a React component. The page's options are joined with the
 * surface fallback, the handoff status call, the attempt storage and the page's visibility, and
 * the run reads them through a ref. It is started on mount, stopped on unmount and resumed through
 * `usePageShow`.
 */
import { useEffect, useRef, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { usePageShow, usePageVisible } from '@/pagestack/usePageShow.ts'
import { paymentAttemptStorage } from '../attempts/PaymentAttemptDeps.ts'
import { usePaymentSurfaceFallback } from '../handoff/usePaymentSurfaceFallback.ts'
import { createPurchaseRun } from './createPurchaseRun.ts'
import type { PurchaseRunOptions } from './PurchaseRunOptions.ts'

type PageOptions = Omit<
  PurchaseRunOptions,
  'surfaceFallback' | 'getHandoffStatus' | 'attemptDeps' | 'isHidden'
>

/** A page's purchase run. Its operations read the options of the latest drawing. */
export function usePurchaseRun(pageOptions: PageOptions) {
  const surfaceFallback = usePaymentSurfaceFallback()
  const isHidden = !usePageVisible()
  const options: PurchaseRunOptions = {
    ...pageOptions,
    surfaceFallback,
    getHandoffStatus: quietCommerceClient.getPaymentHandoffStatus,
    attemptDeps: paymentAttemptStorage,
    isHidden,
  }
  const latest = useRef(options)
  useEffect(() => {
    latest.current = options
  })
  // The lazy initialiser creates the run once: a new drawing changes what `latest.current`
  // returns, but not the run.
  const [run] = useState(() => createPurchaseRun(() => latest.current))
  useEffect(() => {
    run.start()
    return run.stop
  }, [run])
  usePageShow(run.resume)
  return run
}
