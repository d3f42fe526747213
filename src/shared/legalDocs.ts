/*
 * Lists the legal documents with their titles and builds links to them; the key type comes from
 * the list, so each key needs a title.
 */
import { LEGAL_PAGE_PATH } from './pagePaths.ts'
import { isOneOf } from './values.ts'

/** In the order in which they are listed. */
export const LEGAL_DOC_KEYS = ['user', 'privacy', 'paid', 'invite', 'child'] as const
export type LegalDocKey = (typeof LEGAL_DOC_KEYS)[number]

export const LEGAL_DOC_TITLES: Readonly<Record<LegalDocKey, string>> = {
  user: '用户协议',
  privacy: '隐私政策',
  paid: '付费服务协议',
  invite: '邀请活动规则',
  child: '儿童个人信息保护规则',
}

/**
 * Anything but a listed key falls back to the user agreement.
 */
export function normalizeLegalDocKey(value: unknown): LegalDocKey {
  return isOneOf(LEGAL_DOC_KEYS, value) ? value : 'user'
}

export function legalDocPath(key: LegalDocKey): string {
  return `${LEGAL_PAGE_PATH}?doc=${key}`
}
