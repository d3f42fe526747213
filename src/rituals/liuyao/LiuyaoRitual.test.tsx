/*
 * Checks that the last die shows the reveal at once yet leaves the ending to the server. Plain
 * buttons stand in for the dice and phase screens, so the tests need not wait for a throw or a
 * timed phase. The answer hangs until a test settles it: one settles it with false, the other
 * leaves it open and renders a completed snapshot.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import LiuyaoRitual from './LiuyaoRitual.tsx'

vi.mock('./dice/DiceThrowScreen.tsx', () => ({
  DiceThrowScreen: ({ onSubmit }: { onSubmit: (value: number) => void }) => (
    <button type="button" onClick={() => onSubmit(3)}>
      throw
    </button>
  ),
}))
vi.mock('./ceremony/RitualPhaseScreen.tsx', () => ({
  RitualPhaseScreen: ({ onDone }: { onDone: () => void }) => (
    <button type="button" onClick={onDone}>
      seen
    </button>
  ),
}))
afterEach(cleanup)

/** The last die is thrown, and the hexagram has been put together and judged before the server answers. */
function throwLastDie() {
  const onClose = vi.fn()
  // Does nothing until the die is thrown; from then on it resolves the pending answer.
  let settle = (_isAccepted: boolean) => {}
  const answer = () =>
    new Promise<boolean>(resolve => {
      settle = resolve
    })
  const ritualAt = (snapshot: RitualSnapshot) => (
    <LiuyaoRitual {...({ snapshot, answer, onClose } as unknown as RitualProps)} />
  )
  const { rerender } = render(ritualAt(ritualSnapshot({ cursor: 'report_dong', current: LAST_STEP })))
  // 'throw' leads to 'zhuang', the first 'seen' to 'duan', the second to 'done'. Each click has
  // its own act, so that the next button is rendered before it is looked up.
  for (const button of ['throw', 'seen', 'seen']) act(() => screen.getByText(button).click())
  expect(onClose).not.toHaveBeenCalled()
  return {
    onClose,
    // The async act lets the code behind the awaited answer run before the test looks.
    lose: () => act(async () => settle(false)),
    complete: () => rerender(ritualAt(ritualSnapshot({ status: 'completed' }))),
  }
}

const LAST_STEP = { kind: 'interactive', stepId: 'report_dong', toolId: 'ritual.fullscreen' }

test('the last die comes back when its number got lost', async () => {
  const { onClose, lose } = throwLastDie()
  await lose()
  expect(screen.getByText('throw')).toBeDefined()
  expect(onClose).not.toHaveBeenCalled()
})

test('the room closes once the server has completed the ritual', () => {
  const { onClose, complete } = throwLastDie()
  complete()
  expect(onClose).toHaveBeenCalled()
})
