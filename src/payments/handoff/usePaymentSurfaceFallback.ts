import { useEffect, useMemo, useRef, useState } from 'react'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { isIosShell, shellEnvironment } from '@/platform/wechat/shellEnvironment.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import { isIdempotencyKey } from '@/shared/payments/paymentIds.ts'
import type { NextAction } from '@/shared/payments/paymentMethods.ts'
import {
  choosePaymentRoute,
  isHandoffRequiredError,
  type PaymentRouteSignal,
} from '@/shared/payments/paymentRoute.ts'
import { succeeds } from '@/shared/succeeds.ts'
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
  useEffect(() => {
    controller.open()
    return controller.close
  }, [controller])
  usePageShow(controller.poll)

  const { phase, handoff } = controller.useHandoff()
  const { start, poll, reset } = controller
  return { phase, handoffId: handoff?.handoffId ?? null, start, poll, reset }
}

/**
 * Where this client can't pay itself. True means: the mini-program has taken over, so stop here. `isWanted` is asked
 * last of all before it opens.
 */
export interface PaymentSurfaceFallback {
  /** For what a price, an offer or a failure says. */
  handle(
    signal: PaymentRouteSignal,
    intent: PaymentIntent,
    idempotencyKey: string,
    isWanted?: () => boolean,
  ): Promise<boolean>
  /** For the chosen payment method. */
  execute(
    nextAction: NextAction | undefined,
    intent: PaymentIntent,
    idempotencyKey: string,
    isWanted?: () => boolean,
  ): Promise<boolean>
}

export function usePaymentSurfaceFallback(options?: PaymentHandoffOptions) {
  const handoff = usePaymentHandoff(options)
  const { start } = handoff
  const fallback = useMemo(() => createPaymentSurfaceFallback(start), [start])
  return { ...handoff, ...fallback }
}

export function createPaymentSurfaceFallback(
  start: ReturnType<typeof createPaymentHandoff>['start'],
  environment = shellEnvironment,
): PaymentSurfaceFallback {
  /** A failure stays with the hand-off: whoever asked shows an error of its own. */
  const hasStarted = async (intent: PaymentIntent, idempotencyKey: string, isWanted?: () => boolean) => {
    if (!isIdempotencyKey(idempotencyKey)) return false
    return succeeds(start(intent, idempotencyKey, isWanted))
  }

  return {
    async handle(signal, intent, idempotencyKey, isWanted) {
      return needsHandoff(signal, environment()) && hasStarted(intent, idempotencyKey, isWanted)
    },
    async execute(nextAction, intent, idempotencyKey, isWanted) {
      return (
        nextAction?.type === 'mini_program_handoff' &&
        canHandOff(environment()) &&
        hasStarted(intent, idempotencyKey, isWanted)
      )
    },
  }
}

type Environment = ReturnType<typeof shellEnvironment>

/** The mini-program is where a hand-off leads, and Apple's shell sells only through Apple. */
const canHandOff = (environment: Environment) =>
  environment.frameworkEnv !== 'weapp' && !isIosShell(environment)

/** Whether only the mini-program can take the payment. A shell pays by itself until the server says otherwise. */
export const needsHandoff = (signal: PaymentRouteSignal, environment = shellEnvironment()) =>
  canHandOff(environment) &&
  (!environment.shell || isHandoffRequiredError(signal.error)) &&
  choosePaymentRoute(signal) === 'mini_program_handoff'
