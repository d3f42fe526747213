import { type BirthValue, hasBirth } from '@/shared/birth/BirthValue.ts'
import { NO_BIRTH_TEXT } from '@/shared/birth/birthText.ts'
import { relationLabels } from '@/shared/birth/subjectLabels.ts'
import type { RelationKind } from '@/shared/Subject.ts'
import { pad2 } from '@/shared/values.ts'

/** 同事; nothing for a relation that says nothing. */
export const relationTag = (relation?: RelationKind): string | undefined =>
  relation && relation !== 'other' ? relationLabels[relation] : undefined

/** What stands on the round picture of somebody without a photo. */
export const personTag = (name: string, relation?: RelationKind): string =>
  relationTag(relation) ?? Array.from(name.trim())[0] ?? ''

/** 1990年03月07日; a lunar leap month reads 闰04月. */
export function formatPaddedBirthDate({
  birthYear,
  birthMonth,
  birthDay,
}: Pick<BirthValue, 'birthYear' | 'birthMonth' | 'birthDay'>): string {
  if (!hasBirth({ birthYear })) return NO_BIRTH_TEXT
  const month = `${birthMonth < 0 ? '闰' : ''}${pad2(Math.abs(birthMonth))}`
  return `${birthYear}年${month}月${pad2(birthDay)}日`
}
