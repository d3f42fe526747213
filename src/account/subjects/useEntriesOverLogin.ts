import { useContext, useEffect, useRef, useState } from 'react'
import { PageContext } from '@/pagestack/PageContext.ts'
import { registerLogoutCleanup } from '@/state/logout.ts'
import { useSessionStore } from '@/state/sessionStore.ts'

interface Entries<Form> {
  form: Form
  /** Before anything was entered: what differs from it is the user's own. */
  opened: Form
}

/** What stood in forms as their login ended, by person and page address. */
const kept = new Map<string, Entries<unknown>>()

/**
 * The state of a form. One that `staysOverLogin` finds its entries again when the same person signs in and comes
 * back to the page: a login often ends just as something is saved.
 */
export function useEntriesOverLogin<Form>(start: () => Form, staysOverLogin: boolean) {
  const address = useContext(PageContext)?.fullPath
  const keyFor = (humanId: string | null) => `${humanId} ${address}`
  const [first] = useState(() => {
    const ownKey = keyFor(useSessionStore.getState().humanId)
    const form = start()
    // A page has one form: what was kept for its address is this one's.
    const before = staysOverLogin ? (kept.get(ownKey) as Entries<Form> | undefined) : undefined
    return { ownKey, ...(before ?? { form, opened: form }) }
  })
  const [form, setForm] = useState(first.form)
  const latest = useRef(form)
  useEffect(() => {
    latest.current = form
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: the page keeps its address while a form is open
  useEffect(() => {
    if (!staysOverLogin) return
    kept.delete(first.ownKey)
    return registerLogoutCleanup(humanId => {
      const entries = { form: latest.current, opened: first.opened }
      if (humanId && entries.form !== entries.opened) kept.set(keyFor(humanId), entries)
    })
  }, [])

  return { form, setForm, opened: first.opened }
}
