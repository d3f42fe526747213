/*
 * Finds out who the other side of a match is. It shows one of three things: a loading screen while
 * a partner chosen earlier is sent, the form once somebody has to be filled in, or else the list.
 * A chosen id is read from the chat store on the first render and cleared right after, so it can't
 * answer for a later match.
 */
import { useEffect, useState } from 'react'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import type { HepanRelation } from '@/shared/hepanRelations.ts'
import { RitualLoading } from '../../kit/RitualLoading.tsx'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import type { HepanCandidate } from '../../payloads/ritualCandidates.ts'
import { hepanPickAnswer } from '../hepanAnswers.ts'
import { HepanPartnerEdit, HepanPartnerForm } from './HepanPartnerForm.tsx'
import { HepanPickScreen } from './HepanPickScreen.tsx'

interface HepanPartnerStepProps {
  ritual: RitualProps
  relation: HepanRelation
  candidates: readonly HepanCandidate[]
  /** Whose data was wrong: choosing them again opens the form. */
  editedId?: string
  /** What the user is called. */
  selfLabel: string
}

/** Who the other one is: chosen before the ritual, from the list, or put on record now. */
export function HepanPartnerStep({
  ritual,
  relation,
  candidates,
  editedId,
  selfLabel,
}: HepanPartnerStepProps) {
  const { answer, isAdvancing } = ritual
  const contacts = candidates.filter(({ kind }) => kind === 'contact')
  // Read in the initial state, before the effect below clears the store, and kept over later
  // renders. Minors and ids outside the contacts give undefined.
  const [handedOver] = useState(() => {
    const { pendingHepanPartnerId } = useChatStore.getState()
    return contacts.find(({ id, isMinor }) => id === pendingHepanPartnerId && !isMinor)
  })
  const [isHandingOver, setHandingOver] = useState(handedOver !== undefined)
  // Null shows the list; an object without a person opens the form for somebody new.
  const [form, setForm] = useState<{ person?: HepanCandidate } | null>(null)
  const pick = ({ id, label }: HepanCandidate) => answer(hepanPickAnswer(id, label, false))

  // biome-ignore lint/correctness/useExhaustiveDependencies: a hand-over counts once
  useEffect(() => {
    // Cleared even if nobody matched, or the id would wait for the next match.
    useChatStore.getState().consumeHepanPartner()
    // Once the answer has settled the loading screen gives way to the list, so the user can still
    // choose if the ritual hasn't moved on.
    if (handedOver) void pick(handedOver).then(() => setHandingOver(false))
  }, [])

  if (isHandingOver) return <RitualLoading />
  if (form) {
    // Somebody with a birth on record gets the variant that loads it first; for the others there
    // is nothing to wait for.
    const Form = form.person?.hasBirth ? HepanPartnerEdit : HepanPartnerForm
    return <Form ritual={ritual} relation={relation} person={form.person} onBack={() => setForm(null)} />
  }
  return (
    <HepanPickScreen
      candidates={contacts}
      editedId={editedId}
      selfLabel={selfLabel}
      pending={isAdvancing}
      onPick={candidate => void pick(candidate)}
      onFillNew={person => setForm({ person })}
    />
  )
}
