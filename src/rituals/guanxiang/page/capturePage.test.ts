/*
 * Checks how the photo list of the address is split, and what a session must hold before it can be
 * submitted.
 */
import { expect, test } from 'vitest'
import { createGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { parsePhotoFileIds } from './photoFileIds.ts'
import { submissionOf } from './useGuanxiangSubmission.ts'

test('the photos of the chat are listed in the address', () => {
  // The encoded comma divides like a plain one, and the empty entry between two commas is dropped,
  // which leaves four ids.
  expect(parsePhotoFileIds('a,b%2Cc,,d')).toEqual(['a', 'b', 'c', 'd'])
})

test('who hands in photos of somebody else vouches for it', () => {
  const capture = createGuanxiangCaptureStore().getState
  const now = new Date('2026-05-01T08:00:00Z')
  const begin = () => {
    capture().setSession('session', 'space')
    capture().setAnalysisContext({ sex: 'female', actualAge: 36 })
  }
  capture().startBranch('face')
  // Session and sex are still missing, so there is nothing to submit.
  expect(submissionOf(capture(), now)).toBeNull()
  capture().setSubject('我', 'self')
  begin()
  const own = submissionOf(capture(), now)
  expect(own).toMatchObject({ branch: 'face', analysisContext: { sex: 'female', actualAge: 36 } })
  // toMatchObject ignores extra keys, so the absence needs a check of its own.
  expect(own).not.toHaveProperty('subjectAuthAttestation')
  capture().setSubject('s1', 'contact')
  begin()
  expect(submissionOf(capture(), now)).toMatchObject({
    subjectAuthAttestation: { declared: true, at: '2026-05-01T08:00:00.000Z', bodyVersion: 1 },
  })
})
