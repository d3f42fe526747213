/*
 * Makes a structured face or palm report for the person a reference names. A reference that
 * matches no contact falls back to the user, and an account without a self still gets a report,
 * filed under no subject.
 */
import { genderGlyph } from '@/shared/birth/birthText.ts'
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import { ageOn, birthMoment } from '../almanac/fourPillars.ts'
import type { Account } from '../core/Account.ts'
import { localDay } from '../core/sampleTime.ts'
import { makeFaceReport } from './makeReport.ts'

/** The client writes 我 for the user, else a contact's id. */
export function faceReportFor(
  { self, contacts }: Account,
  branch: GuanxiangBranch,
  reference: unknown,
  conversationId: string,
) {
  // May still be null here, when no contact matches and self is null; the label, sex and age below
  // then take fixed defaults.
  const person = contacts.find(one => one.id === reference) ?? self
  const seen = {
    label: person?.label ?? '我',
    sex: person ? genderGlyph(person) : ('男' as const),
    age: person ? ageOn(localDay(), birthMoment(person)) : 30,
  }
  return makeFaceReport(
    { branch, form: 'structured', person: seen },
    { conversationId, subjectId: person?.id ?? null },
  )
}
