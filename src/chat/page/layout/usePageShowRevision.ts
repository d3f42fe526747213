import { useState } from 'react'
import { usePageShow } from '@/pagestack/usePageShow.ts'

/** Grows each time the page is shown again. */
export function usePageShowRevision(): number {
  const [revision, setRevision] = useState(0)
  usePageShow(() => setRevision(revision + 1))
  return revision
}
