/*
 * Plays taps at chosen times against the filter that `dropDoubleTaps` puts on the app's root. One
 * page opens a dialog over the tapped button; the other swaps its content without opening a layer,
 * so there only the `noDoubleTap` mark can hold a tap back.
 */
import { render, screen } from '@testing-library/react'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { ConfirmDialog } from './ConfirmDialog.tsx'
import { dropDoubleTaps, noDoubleTap } from './doubleTaps.ts'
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

// Taps closer than 500 ms and 24 px are one double tap. The third tap at 800 is dropped because a
// dropped tap also moves the clock on: it comes 400 ms after the one at 400, not 800 after the
// first. Events with `detail` 0 are not judged at all.
test.each([
  { title: 'the second half of a double tap', second: { at: 200 }, isMeant: false },
  { title: 'a tap after a pause', second: { at: 600 }, isMeant: true },
  { title: 'a quick tap elsewhere', second: { at: 200, x: 140 }, isMeant: true },
  { title: 'a third tap right after two', second: { at: 400 }, third: { at: 800 }, isMeant: false },
  { title: 'a key or a script', second: { at: 200, detail: 0 }, isMeant: true },
])('$title hits what has just opened: $isMeant', ({ second, third, isMeant }) => {
  const app = document.body.appendChild(document.createElement('div'))
  // Before `render`, so that the filter's capturing listeners on `app` run ahead of React's and
  // can stop the event.
  dropDoubleTaps(app)
  const { unmount } = render(<Page />, { container: app })
  tapAt('删除', { at: 0 })
  tapAt('删去', second)
  if (third) tapAt('删去', third)
  expect(screen.queryByText('已删除') !== null).toBe(isMeant)
  unmount()
  app.remove()
})

const List = ({ onTap }: { onTap: (name: string) => void }) => {
  const [isOpen, setOpen] = useState(false)
  if (!isOpen)
    return (
      <button type="button" onClick={() => setOpen(true)}>
        亲友
      </button>
    )
  // The text of 解锁 sits in a span, so the filter has to find the mark on the button around it.
  return (
    <>
      <button type="button" onClick={() => onTap('查看')}>
        查看
      </button>
      <button type="button" onClick={() => onTap('解锁')} {...noDoubleTap}>
        <span>解锁</span>
      </button>
    </>
  )
}

test.each([
  { name: '查看', isMeant: true },
  { name: '解锁', isMeant: false },
])('the second half of a double tap hits $name on the page that came up: $isMeant', ({ name, isMeant }) => {
  const app = document.body.appendChild(document.createElement('div'))
  dropDoubleTaps(app)
  const tapped: string[] = []
  const { unmount } = render(<List onTap={one => tapped.push(one)} />, { container: app })
  tapAt('亲友', { at: 0 })
  tapAt(name, { at: 380 })
  expect(tapped).toEqual(isMeant ? [name] : [])
  // Whoever means it may tap on there: the first try can have failed.
  for (const at of [1000, 1300]) tapAt(name, { at })
  // The tap at 1000 comes 620 ms after the last and counts. The one at 1300 is quick again, but
  // hits the same marked button as the tap before, so it passes. Only the last two entries are
  // compared, because 查看 already has one from 380.
  expect(tapped.slice(-2)).toEqual([name, name])
  unmount()
  app.remove()
})
