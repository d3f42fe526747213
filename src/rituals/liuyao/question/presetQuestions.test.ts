/*
 * Repeats the random draw 200 times, since a single draw could miss a repeated topic by luck.
 */
import { expect, test } from 'vitest'
import { LIUYAO_PRESET_QUESTIONS, pickPresetQuestions } from './presetQuestions.ts'

test('the three examples are about three different topics', () => {
  for (let draw = 0; draw < 200; draw++) {
    const topics = pickPresetQuestions().map(question =>
      LIUYAO_PRESET_QUESTIONS.findIndex(({ qs }) => qs.includes(question)),
    )
    // An index of -1 would mean a text outside the list, such as the empty fallback.
    expect(topics).not.toContain(-1)
    expect(new Set(topics).size).toBe(3)
  }
})
