import { useSyncExternalStore } from 'react'
import { onAppPayAvailabilityChange } from '@/platform/wechat/appPayAvailability.ts'
import {
  shellAppIdMissing,
  shellAppPayUnavailable,
  shellEnvironment,
} from '@/platform/wechat/shellEnvironment.ts'
import type { PaymentReadiness } from './usePaymentReadiness.ts'

/** Nothing can be bought on this device. A shell without an account at WeChat hands its payments over. */
export function usePurchasesBlocked({ state }: Pick<PaymentReadiness, 'state'>): boolean {
  const isBlocked = useSyncExternalStore(onAppPayAvailabilityChange, arePurchasesBlocked)
  // Until the phone has been asked, nobody knows.
  return isBlocked && state !== 'context_missing' && state !== 'proof_in_progress'
}

export function arePurchasesBlocked(): boolean {
  const environment = shellEnvironment()
  return shellAppPayUnavailable(environment) && !shellAppIdMissing(environment)
}
