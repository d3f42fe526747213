/*
 * Turns the key of a legal document into its parsed blocks, without drawing anything. The text is
 * looked up in a table typed by LegalDocKey, so a new key does not compile until it has a text.
 */
import type { LegalDocKey } from '@/shared/legalDocs.ts'
import { type LegalBlock, parseLegalDocument } from './parseLegalDocument.ts'
import { CHILD_PRIVACY_RULES_TEXT } from './texts/childPrivacyRules.ts'
import { INVITE_RULES_TEXT } from './texts/inviteRules.ts'
import { PAID_SERVICE_AGREEMENT_TEXT } from './texts/paidServiceAgreement.ts'
import { PRIVACY_POLICY_TEXT } from './texts/privacyPolicy.ts'
import { USER_AGREEMENT_TEXT } from './texts/userAgreement.ts'

const TEXTS: Readonly<Record<LegalDocKey, string>> = {
  user: USER_AGREEMENT_TEXT,
  privacy: PRIVACY_POLICY_TEXT,
  paid: PAID_SERVICE_AGREEMENT_TEXT,
  invite: INVITE_RULES_TEXT,
  child: CHILD_PRIVACY_RULES_TEXT,
}

export const legalDocumentBlocks = (key: LegalDocKey): LegalBlock[] => parseLegalDocument(TEXTS[key])
