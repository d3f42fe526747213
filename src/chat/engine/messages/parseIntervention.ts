import { isText } from '@/shared/isText.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { Intervention, SafetyReferral } from './Intervention.ts'

/** Whatever is missing or broken, the safety layer has the last word. */
export function parseIntervention(value: unknown): Intervention {
  const { mode, message, crisisLevel, category, referrals } = asPlainObject(value) ?? {}
  return {
    kind: isText(mode) ? mode : '',
    message: isText(message) ? message : '',
    ...(isText(crisisLevel) && { crisisLevel }),
    ...(isText(category) && { category }),
    referrals: parseReferrals(referrals),
  }
}

/** Broken entries are dropped: the others may be needed badly. */
export function parseReferrals(value: unknown): SafetyReferral[] {
  return Array.isArray(value) ? value.flatMap(referral => parseReferral(referral) ?? []) : []
}

function parseReferral(value: unknown): SafetyReferral | null {
  const { type, label, contact, jurisdiction } = asPlainObject(value) ?? {}
  if (type !== 'hotline' && type !== 'human') return null
  if (typeof label !== 'string' || typeof contact !== 'string') return null
  return { type, label, contact, ...(isText(jurisdiction) && { jurisdiction }) }
}
