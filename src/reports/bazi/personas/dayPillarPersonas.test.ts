/*
 * Guards the hand-written personas: all sixty pairs in cycle order, texts of one shape and length,
 * and quotes that split at their emphasised phrase.
 */
import { expect, test } from 'vitest'
import { SEXAGENARY_PAIRS } from '@/shared/charts/chartSymbols.ts'
import { DAY_PILLAR_PERSONA_MAP, DAY_PILLAR_PERSONAS } from './dayPillarPersonas.ts'

/**
 * Both bounds count as within, and punctuation counts towards the length.
 */
const isWithin = (text: string, min: number, max: number) => text.length >= min && text.length <= max
/**
 * Exactly one ； between two clauses, and a single 。 at the very end.
 */
const isTwoClauses = (text: string) => /^[^；。]+；[^；。]+。$/.test(text)

test('each of the sixty days has a person of its own, in the same form', () => {
  expect(DAY_PILLAR_PERSONAS.map(({ gz }) => gz)).toEqual(SEXAGENARY_PAIRS)
  expect(new Set(DAY_PILLAR_PERSONAS.map(({ name }) => name)).size).toBe(60)

  // Collects the entries that break a rule, so a failure shows them whole instead of a bare false.
  const misshapen = DAY_PILLAR_PERSONAS.filter(
    ({ name, quote, emph, keywords, strength, homework }) =>
      !(
        name.length === 4 &&
        isWithin(quote, 24, 39) &&
        /^[^。]+——[^。]+。$/.test(quote) &&
        isWithin(emph, 3, 7) &&
        keywords.length === 5 &&
        keywords.every(keyword => isWithin(keyword, 3, 6)) &&
        isTwoClauses(strength) &&
        isWithin(strength, 27, 46) &&
        isTwoClauses(homework) &&
        isWithin(homework, 28, 58)
      ),
  )
  expect(misshapen).toEqual([])
})

test('a quote ends in its emphasised phrase', () => {
  for (const { gz, emph } of DAY_PILLAR_PERSONAS) {
    expect(DAY_PILLAR_PERSONA_MAP.get(gz)?.quote).toEqual([
      { t: expect.any(String), hot: false },
      { t: emph, hot: true },
      { t: '。', hot: false },
    ])
  }
  // Both characters are real, but the cycle never pairs them.
  expect(DAY_PILLAR_PERSONA_MAP.get('甲丑')).toBeUndefined()
})
