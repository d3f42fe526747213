import { useEffect, useRef, useState } from 'react'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { createPaymentHandoff } from './createPaymentHandoff.ts'

interface PaymentHandoffOptions {
  /** The mini-program was paid. Called once for each hand-off. */
  onSettled?(paymentTransactionId: string): void
}

/** Asks how a hand-off ended whenever the page is seen again. */
export function usePaymentHandoff(options: PaymentHandoffOptions = {}) {
  const latest = useRef(options)
  useEffect(() => {
    latest.current = options
  })
  const [controller] = useState(() =>
    createPaymentHandoff({ onSettled: id => latest.current.onSettled?.(id) }),
  )
  useEffect(() => controller.open(), [controller])
  usePageShow(controller.poll)

  const { phase, handoff } = controller.useHandoff()
  const { start, poll, reset } = controller
  return { phase, handoffId: handoff?.handoffId ?? null, start, poll, reset }
}
