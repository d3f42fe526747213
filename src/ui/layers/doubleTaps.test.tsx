import { render, screen } from '@testing-library/react'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { ConfirmDialog } from './ConfirmDialog.tsx'
import { dropDoubleTaps } from './doubleTaps.ts'
import { tapAt } from './testing/tapAt.ts'

const Page = () => {
  const [isAsking, setAsking] = useState(false)
  const [isDeleted, setDeleted] = useState(false)
  return (
    <>
      <button type="button" onClick={() => setAsking(true)}>
        删除
      </button>
      <ConfirmDialog
        visible={isAsking}
        title="删除亲友"
        confirmLabel="删去"
        onConfirm={() => setDeleted(true)}
        onClose={() => setAsking(false)}
      />
      {isDeleted && '已删除'}
    </>
  )
}

test.each([
  { title: 'the second half of a double tap', second: { at: 200 }, isMeant: false },
  { title: 'a tap after a pause', second: { at: 600 }, isMeant: true },
  { title: 'a quick tap elsewhere', second: { at: 200, x: 140 }, isMeant: true },
  { title: 'a third tap right after two', second: { at: 400 }, third: { at: 800 }, isMeant: false },
  { title: 'a key or a script', second: { at: 200, detail: 0 }, isMeant: true },
])('$title hits what has just opened: $isMeant', ({ second, third, isMeant }) => {
  const app = document.body.appendChild(document.createElement('div'))
  dropDoubleTaps(app)
  const { unmount } = render(<Page />, { container: app })
  tapAt('删除', { at: 0 })
  tapAt('删去', second)
  if (third) tapAt('删去', third)
  expect(screen.queryByText('已删除') !== null).toBe(isMeant)
  unmount()
  app.remove()
})
