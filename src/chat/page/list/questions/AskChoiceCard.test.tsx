/*
 * Taps the answer of one question, lets a second question come up and taps that one twice. The tap
 * 250 ms after the first must be dropped, the one at 1000 ms must count.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import { dropDoubleTaps } from '@/ui/layers/doubleTaps.ts'
import { tapAt } from '@/ui/layers/testing/tapAt.ts'
import { AskChoiceCard } from './AskChoiceCard.tsx'

test('the second half of a double tap doesn’t answer the next question, which has come up under it', () => {
  const app = document.body.appendChild(document.createElement('div'))
  dropDoubleTaps(app)
  const picked: string[] = []
  const question = (...labels: string[]) => (
    <AskChoiceCard
      key={labels[0]}
      tid="choice"
      options={labels.map(label => ({ id: label, label }))}
      onPick={({ id }) => picked.push(id)}
    />
  )
  const { rerender } = render(question('稳稳当当'), { container: app })
  tapAt('稳稳当当', { at: 0 })
  // No `picked` is passed, so the cards themselves refuse nothing: the time between the taps
  // decides.
  rerender([question('稳稳当当'), question('这个月')])
  tapAt('这个月', { at: 250 })
  expect(picked).toEqual(['稳稳当当'])
  tapAt('这个月', { at: 1000 })
  expect(picked).toEqual(['稳稳当当', '这个月'])
})
