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

afterEach(cleanup)

function openAt(snapshot: Partial<RitualSnapshot>) {
  const onClose = vi.fn()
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
    onClose,
  } as unknown as RitualProps
  const { unmount } = render(
    <QueryClientProvider client={queryClient}>
      <RitualStepBackContext value={stepBack}>
        <GuanxiangRitual {...ritual} />
      </RitualStepBackContext>
    </QueryClientProvider>,
  )
  return { onClose, leave: () => stepBack.current?.(), unmount }
}

test.each(['submit', 'gen'])('who leaves while the photos are read (%s) gives nothing up', cursor => {
  const { onClose, leave } = openAt({ cursor })
  expect(screen.getByText('正在为你观相…')).toBeDefined()
  expect(onClose).not.toHaveBeenCalled()
  leave()
  expect(onClose).toHaveBeenCalledOnce()
})

test('a ritual that is taken up again has the slots of its branch, and leaves none behind', () => {
  const { unmount } = openAt({ cursor: 'quality', collected: { home: { branch: 'palm' } } })
  expect(screen.getByText('左掌')).toBeDefined()
  unmount()
  expect(useGuanxiangCaptureStore.getState().items).toEqual([])
})

test('a ritual that is over closes, whatever its step', () => {
  expect(openAt({ cursor: 'capture', status: 'completed' }).onClose).toHaveBeenCalled()
})

test('the age comes from a solar birth', () => {
  const born = (calendar: string) => ({ calendar, birthYear: 2000, birthMonth: 6, birthDay: 15 }) as Subject
  expect(prefilledAge(born('solar'), new Date(2026, 5, 15))).toBe('26')
  expect(prefilledAge(born('solar'), new Date(2026, 5, 14))).toBe('25')
  expect(prefilledAge(born('lunar'), new Date(2026, 5, 15))).toBe('')
  expect(['007', '0', '121', '1.5', 'abc'].map(isValidActualAge)).toEqual([true, false, false, false, false])
})
