/*
 * Makes the load of a ritual's screens fail, then checks that the retry panel shows first and that
 * `onClose` is called once the snapshot has turned completed.
 */
import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import type { RitualProps } from './RitualProps.ts'
import { RitualScreens } from './RitualScreens.tsx'
import { RITUAL_ROOMS } from './ritualRooms.ts'

test('a ritual whose screens never arrived closes once the server is done with it', async () => {
  vi.spyOn(RITUAL_ROOMS['skill.liuyao'], 'load').mockRejectedValue(new Error('offline'))
  const onClose = vi.fn()
  // Gives only the two props that this path reads; the cast covers for the rest, which real
  // screens would need.
  const stand = (fields: Record<string, unknown>) =>
    ({ snapshot: ritualSnapshot(fields), onClose }) as unknown as RitualProps
  const { rerender } = render(
    <RitualScreens {...stand({ current: { kind: 'compute', stepId: 'compute' } })} />,
  )
  expect(await screen.findByText('重试')).toBeDefined()
  expect(onClose).not.toHaveBeenCalled()
  rerender(<RitualScreens {...stand({ status: 'completed' })} />)
  expect(onClose).toHaveBeenCalled()
})
