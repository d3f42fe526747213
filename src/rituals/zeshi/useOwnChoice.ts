import { useState } from 'react'

/** What the user has chosen, and until then the preset. It holds for as long as the same is asked. */
export function useOwnChoice<T>(question: string, preset: T) {
  const [own, setOwn] = useState<{ question: string; choice: T } | null>(null)
  const choose = (choice: T) => setOwn({ question, choice })
  return [own?.question === question ? own.choice : preset, choose] as const
}
