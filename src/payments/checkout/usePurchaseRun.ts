import { useEffect, useRef, useState } from 'react'
import { usePageShow, usePageVisible } from '@/pagestack/usePageShow.ts'
import { createPurchaseRun } from './createPurchaseRun.ts'
import type { PurchaseRunOptions } from './PurchaseRunOptions.ts'

/** A page's purchase run. Its operations read the options of the latest drawing. */
export function usePurchaseRun(options: PurchaseRunOptions) {
  const isHidden = !usePageVisible()
  const latest = useRef<PurchaseRunOptions>({ ...options, isHidden })
  useEffect(() => {
    latest.current = { ...options, isHidden }
  })
  const [run] = useState(() => createPurchaseRun(() => latest.current))
  useEffect(() => {
    run.start()
    return run.stop
  }, [run])
  usePageShow(run.resume)
  return run
}
