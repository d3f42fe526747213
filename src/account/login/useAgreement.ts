import { useEffect, useRef, useState } from 'react'
import { clock } from '@/shared/clock.ts'

const SHAKE_DELAY_MS = 20
const SHAKE_MS = 480

/** Whether the visitor has agreed to the documents, and the question that comes up without it. */
export function useAgreement() {
  const [agreed, setAgreed] = useState(false)
  const [isAsking, setAsking] = useState(false)
  const [isShaking, setShaking] = useState(false)
  const cancelShake = useRef(() => {})
  useEffect(() => () => cancelShake.current(), [])

  /** A box that shakes already starts over. */
  function shake() {
    cancelShake.current()
    setShaking(false)
    cancelShake.current = clock.after(SHAKE_DELAY_MS, () => {
      setShaking(true)
      cancelShake.current = clock.after(SHAKE_MS, () => setShaking(false))
    })
  }

  return {
    agreed,
    isAsking,
    isShaking,
    toggle: () => setAgreed(!agreed),
    ask: () => setAsking(true),
    accept() {
      setAgreed(true)
      setAsking(false)
    },
    decline() {
      setAsking(false)
      shake()
    },
  }
}
