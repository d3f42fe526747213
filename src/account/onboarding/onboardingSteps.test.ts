/*
 * Checks the number, the next step and the way back for steps at both ends of the order and
 * between them.
 */
import { expect, test } from 'vitest'
import {
  nextOnboardingStep,
  type OnboardingStep,
  onboardingStepNumber,
  previousOnboardingStep,
} from './onboardingSteps.ts'

// Steps without a number have no way back, and 'done' is the last, so it leads to itself.
test.each<[OnboardingStep, number | null, OnboardingStep, OnboardingStep | null]>([
  ['splash', null, 'intro1', null],
  ['intro1', 1, 'intro2', 'splash'],
  ['gender', 4, 'birthDate', 'intro3'],
  ['name', 7, 'generating', 'birthTime'],
  ['generating', null, 'done', null],
  ['done', null, 'done', null],
])('%s is number %s, leads to %s and back to %s', (step, number, next, previous) => {
  expect(onboardingStepNumber(step)).toBe(number)
  expect(nextOnboardingStep(step)).toBe(next)
  expect(previousOnboardingStep(step)).toBe(previous)
})
