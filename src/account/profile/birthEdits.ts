import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'

export const BIRTH_EDIT_VOIDS_BAZI_NOTICE =
  '生辰报告依据生辰推演。改了生辰或性别，原「生辰报告」即作废，建议重新生成。（只改名字不受影响。）'

/** True as well for somebody without a stored birth, or whose hour of birth was unknown until now. */
function birthFieldsChanged(body: SubjectBody, stored: Subject | null): boolean {
  return (
    !stored ||
    stored.birthHourUnknown === true ||
    body.birthYear !== stored.birthYear ||
    body.birthMonth !== stored.birthMonth ||
    body.birthDay !== stored.birthDay ||
    body.birthHour !== stored.birthHour ||
    body.birthMinute !== stored.birthMinute ||
    body.calendar !== stored.calendar
  )
}

/** The edit gives a stored person another birth chart. */
export function changesBirthChart(body: SubjectBody, stored: Subject | null): boolean {
  return stored !== null && (birthFieldsChanged(body, stored) || body.gender !== stored.gender)
}

/** Only a birth-chart report in force can be voided. */
export function voidsBaziReport(
  stored: Subject | null,
  body: SubjectBody,
  reports: readonly { skillName: string; status: string }[],
): boolean {
  const hasActiveBaziReport = reports.some(
    ({ skillName, status }) => skillName === 'skill.bazi' && status === 'active',
  )
  return hasActiveBaziReport && changesBirthChart(body, stored)
}

/** The parts of the user's own record that have to be saved; null for the others. */
export function diffSelfProfile(
  body: SubjectBody,
  { identity, gender, self }: Pick<ProfileOverview, 'identity' | 'gender' | 'self'>,
) {
  const name = (body.label ?? '').trim()
  return {
    displayName: name === identity.displayName.trim() ? null : name,
    gender: body.gender === gender ? null : body.gender,
    birthBody: birthFieldsChanged(body, self) ? body : null,
  }
}
