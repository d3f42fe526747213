import { useState } from 'react'

/** What a layer showed last, for its exit: the page often drops the content together with `visible`. */
export function useLastVisible<T>(visible: boolean, value: T): T {
  const [last, setLast] = useState(value)
  if (visible && last !== value) setLast(value)
  return visible ? value : last
}
