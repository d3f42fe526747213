import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { type RenewalNotice, renewalNotice } from '../credits/renewalNotice.ts'

/** Of a renewal that is near, or went wrong. It stays until it's dismissed; only then is the server asked again. */
export function useRenewalReminder() {
  const [notice, setNotice] = useState<RenewalNotice | null>(null)
  const isAsking = useRef(false)

  async function load() {
    if (notice || isAsking.current) return
    isAsking.current = true
    try {
      const { reminder } = await quietCommerceClient.getRenewalReminder()
      setNotice(reminder && renewalNotice(reminder))
    } catch (error) {
      console.warn('[subscription] getRenewalReminder 失败,不出提醒条', error)
    } finally {
      isAsking.current = false
    }
  }
  const loadAtStart = useEffectEvent(load)
  useEffect(() => void loadAtStart(), [])
  usePageShow(load)

  return { notice, dismiss: () => setNotice(null) }
}
