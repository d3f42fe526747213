/*
 * Runs the delta buffer on a fake clock to pin down when text is delivered and when it is dropped.
 */
import { expect, test } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import { createDeltaBuffer } from './createDeltaBuffer.ts'

test('delivers once an interval and nothing after its end', () => {
  const clock = fakeClock()
  const delivered: string[] = []
  const buffer = createDeltaBuffer({ clock, intervalMs: 60, onFlush: text => delivered.push(text) })

  buffer.push('先')
  clock.advance(50)
  // This push leaves the running timer alone, so delivery comes 60 ms after the first push: 50 + 9
  // + 1.
  buffer.push('看')
  clock.advance(9)
  expect(delivered).toEqual([])
  clock.advance(1)
  expect(delivered).toEqual(['先看'])

  buffer.push('卦')
  buffer.flush()
  buffer.push('象')
  buffer.dispose()
  clock.advance(1000)
  expect(delivered).toEqual(['先看', '卦'])
})
