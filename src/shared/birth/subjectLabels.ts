import type { RelationKind } from '../Subject.ts'

/** Names that would make a contact read as the user themself. */
export const RESERVED_SELF_LABELS: readonly string[] = ['我', 'self']

const SELF_LABEL_WORDS: readonly string[] = ['我', 'self', '自己', '本人', '我自己']

export const relationLabels: Readonly<Record<RelationKind, string>> = {
  lover: '恋人',
  friend: '朋友',
  kin: '亲友',
  colleague: '同事',
  client: '客户',
  spouse: '夫妻',
  parent: '父母',
  child: '子女',
  teacher: '老师',
  apprentice: '徒弟',
  other: '其他',
}

/** The words mean the user themself. */
export function isSelfLabel(label: string): boolean {
  return SELF_LABEL_WORDS.includes(label.trim().toLowerCase())
}

/** The hint under the user's own row in a list of people. */
export function selfSubjectHint(mode: string): string {
  if (mode === 'gua') return '为你自己而问'
  if (mode === 'guanxiang') return '用你自己的照片观相'
  return '用你自己的生辰排盘'
}
