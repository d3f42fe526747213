/*
 * Checks how a partner chosen before the ritual is handed to the step through the chat store. The
 * tests use the real store and only fake the ritual, so an id left behind by one would reach the
 * next. Each therefore sees to it that the id is used up or cleared.
 */
import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import { HepanPartnerStep } from './HepanPartnerStep.tsx'

/**
 * One of each sort: the user, a contact who may be chosen, and a contact who is a minor.
 */
const CANDIDATES = [
  { id: 'me', kind: 'self', label: '林见山', hasBirth: true, isMinor: false },
  { id: 'friend', kind: 'contact', label: '周砚', hasBirth: true, isMinor: false },
  { id: 'child', kind: 'contact', label: '小满', hasBirth: true, isMinor: true },
] as const

/** The step at which the ritual wants to know who the other one is. */
function openStep() {
  const answer = vi.fn(async () => true)
  // Only the two fields that the step reads itself; the cast covers the rest of the props.
  const ritual = { answer, isAdvancing: false } as unknown as RitualProps
  const { unmount } = render(
    <HepanPartnerStep ritual={ritual} relation="friend" candidates={CANDIDATES} selfLabel="林见山" />,
  )
  return { answer, unmount }
}

test('a partner who was chosen before the ritual is taken once', () => {
  useChatStore.getState().requestHepanPartner('friend')
  const first = openStep()
  // The hand-over runs in an effect, which render has flushed by the time it returns, so there is
  // no need to wait.
  expect(first.answer.mock.calls).toEqual([[{ subjectId: 'friend', name: '周砚', isSelf: false }]])
  expect(screen.queryByText('周砚')).toBeNull()
  first.unmount()
  // A second mount finds the store empty and shows the list instead of answering again.
  const second = openStep()
  expect(second.answer).not.toHaveBeenCalled()
  expect(screen.getByText('周砚')).toBeTruthy()
  second.unmount()
})

test('a partner for whom no match wanted to know is forgotten with it', () => {
  const { endActiveRitual, requestHepanPartner, setActiveRitual } = useChatStore.getState()
  requestHepanPartner('friend')
  setActiveRitual(ritualSnapshot({ skillId: 'skill.hepan', cursor: 'setup' }))
  // Ending the ritual clears the id although no partner step was ever mounted.
  endActiveRitual()
  expect(useChatStore.getState().pendingHepanPartnerId).toBeNull()
})

// A minor, the user and somebody who isn't in the list: none is answered for, yet the id is used
// up each time.
test.each(['child', 'me', 'stranger'])('%s handed over as the partner is passed over', id => {
  useChatStore.getState().requestHepanPartner(id)
  const { answer, unmount } = openStep()
  expect(answer).not.toHaveBeenCalled()
  expect(useChatStore.getState().consumeHepanPartner()).toBeNull()
  unmount()
})
