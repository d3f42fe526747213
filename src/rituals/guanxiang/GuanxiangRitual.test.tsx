/*
 * Opens the photo ritual at a given snapshot and checks what it shows, when it closes and what it
 * keeps in the capture store. The store is shared by the whole module, so the tests depend on each
 * ritual being unmounted before the next one opens. The age helpers are checked on their own at
 * the end.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { Subject } from '@/shared/Subject.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { queryClient } from '@/state/queryClient.ts'
import { RitualStepBackContext } from '../kit/useRitualStepBack.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import GuanxiangRitual from './GuanxiangRitual.tsx'
import { isValidActualAge, prefilledAge } from './screens/actualAge.ts'

// Unmounting also runs the ritual's own reset, which empties the capture store for the next test.
afterEach(cleanup)

/**
 * The fields given replace the defaults of an active ritual; the cursor is what most tests set to
 * choose the screen.
 */
function openAt(snapshot: Partial<RitualSnapshot>, isAdvancing = false) {
  const onClose = vi.fn()
  // Stands in for the overlay's back button: a screen puts its handler in here.
  const stepBack: { current: (() => void) | null } = { current: null }
  const ritual = {
    snapshot: {
      runId: 'r1',
      skillId: 'skill.guanxiang',
      status: 'active',
      collected: {},
      current: { kind: 'interactive', stepId: '', toolId: '', payload: {} },
      ...snapshot,
    },
    isAdvancing,
    run: { workspaceId: 'space' },
    onClose,
  } as unknown as RitualProps
  const { unmount } = render(
    <QueryClientProvider client={queryClient}>
      <RitualStepBackContext value={stepBack}>
        <GuanxiangRitual {...ritual} />
      </RitualStepBackContext>
    </QueryClientProvider>,
  )
  // The handler is looked up when leave is called, not now, so it is the one of the screen then
  // showing.
  return { onClose, leave: () => stepBack.current?.(), unmount }
}

// Neither cursor has a screen of its own, so both end at the waiting screen. It must not close by
// itself, only when the user steps back.
test.each(['submit', 'gen'])('who leaves while the photos are read (%s) gives nothing up', cursor => {
  const { onClose, leave } = openAt({ cursor })
  expect(screen.getByText('正在为你观相…')).toBeDefined()
  expect(onClose).not.toHaveBeenCalled()
  leave()
  expect(onClose).toHaveBeenCalledOnce()
})

/** The answers up to the photos of a friend. */
const answersWith = (branch: string, photoAssetIds: string[]) => ({
  home: { branch },
  pick_subject: { subjectId: 'friend', subjectAuthAttestation: true },
  consent: { consentGranted: true, sex: 'female', actualAge: 36, sessionId: 'session' },
  capture: { photoAssetIds },
})

test('a ritual that is taken up again knows whom it is about, and leaves nothing behind', () => {
  const { unmount } = openAt({ cursor: 'quality', collected: answersWith('face', ['a']) })
  expect(document.body.textContent).toContain('照片已收齐 · 女 · 36 岁')
  // The getter is kept without being called, so each capture() below reads the store afresh,
  // before and after the unmount.
  const capture = useGuanxiangCaptureStore.getState
  expect(capture()).toMatchObject({
    subjectRef: 'friend',
    subjectRole: 'contact',
    sessionId: 'session',
    spaceId: 'space',
  })
  unmount()
  expect(capture()).toMatchObject({ items: [], subjectRef: null, sessionId: null })
})

// Three photos of a face fill all its sides. With two, the second could be the left or the right
// one, so only the first comes back.
test.each([
  { name: 'both palms', branch: 'palm', photos: ['a', 'b'], known: ['a', 'b'] },
  { name: 'all sides of a face', branch: 'face', photos: ['a', 'b', 'c'], known: ['a', 'b', 'c'] },
  { name: 'a face, without a side that could be either', branch: 'face', photos: ['a', 'b'], known: ['a'] },
])('with it come back $name', ({ branch, photos, known }) => {
  openAt({ cursor: 'quality', collected: answersWith(branch, photos) })
  const accepted = useGuanxiangCaptureStore.getState().items.filter(({ status }) => status === 'accepted')
  expect(accepted.map(({ photoAssetId }) => photoAssetId)).toEqual(known)
})

test('while an answer is on its way, nothing else can be chosen', () => {
  openAt({ cursor: 'role' }, true)
  // An inert ancestor takes clicks and focus from everything inside it, so the button itself needs
  // no disabled state.
  expect(screen.getByText('确认无误').closest('[inert]')).not.toBeNull()
})

// The cursor still points at the camera, but the status decides.
test('a ritual that is over closes, whatever its step', () => {
  expect(openAt({ cursor: 'capture', status: 'completed' }).onClose).toHaveBeenCalled()
})

// Months count from 0 in Date, so 5 is June: on the birthday itself the age is 26, the day before
// still 25. A lunar date gives no age, as its numbers can't be set against a solar day.
test('the age comes from a solar birth', () => {
  const born = (calendar: string) => ({ calendar, birthYear: 2000, birthMonth: 6, birthDay: 15 }) as Subject
  expect(prefilledAge(born('solar'), new Date(2026, 5, 15))).toBe('26')
  expect(prefilledAge(born('solar'), new Date(2026, 5, 14))).toBe('25')
  expect(prefilledAge(born('lunar'), new Date(2026, 5, 15))).toBe('')
  // Leading zeros are accepted, while 0, 121, fractions and letters are not.
  expect(['007', '0', '121', '1.5', 'abc'].map(isValidActualAge)).toEqual([true, false, false, false, false])
})
