/*
 * Renders a legal document from its plain text. The key selects a text, parseLegalDocument cuts it
 * into titles, paragraphs and tables, and Block draws each piece. Tables become a stack of cards,
 * one for each row, so they need no sideways scrolling.
 */
import type { LegalDocKey } from '@/shared/legalDocs.ts'
import { type LegalBlock, type LegalCard, parseLegalDocument } from './parseLegalDocument.ts'
import { CHILD_PRIVACY_RULES_TEXT } from './texts/childPrivacyRules.ts'
import { INVITE_RULES_TEXT } from './texts/inviteRules.ts'
import { PAID_SERVICE_AGREEMENT_TEXT } from './texts/paidServiceAgreement.ts'
import { PRIVACY_POLICY_TEXT } from './texts/privacyPolicy.ts'
import { USER_AGREEMENT_TEXT } from './texts/userAgreement.ts'

/**
 * The Record type makes the compiler demand a text for every LegalDocKey.
 */
const TEXTS: Readonly<Record<LegalDocKey, string>> = {
  user: USER_AGREEMENT_TEXT,
  privacy: PRIVACY_POLICY_TEXT,
  paid: PAID_SERVICE_AGREEMENT_TEXT,
  invite: INVITE_RULES_TEXT,
  child: CHILD_PRIVACY_RULES_TEXT,
}

export const legalDocumentBlocks = (key: LegalDocKey): LegalBlock[] => parseLegalDocument(TEXTS[key])

export const LegalDocument = ({ doc }: { doc: LegalDocKey }) => (
  <article className="select-text break-words">
    {legalDocumentBlocks(doc).map((block, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a document never changes its order
      <Block key={index} block={block} />
    ))}
  </article>
)

/**
 * Paragraphs keep their line breaks through whitespace-pre-line; without it "one\ntwo" would run
 * together on one line. Cards are keyed by scene, so the first column of a table must not repeat a
 * value.
 */
function Block({ block }: { block: LegalBlock }) {
  switch (block.kind) {
    case 'title':
      return <h2 className="pt-20 pb-6 font-serif text-15 text-ink">{block.text}</h2>
    case 'para':
      return (
        <p className="whitespace-pre-line pb-10 font-serif text-13.5 text-ink-faint leading-[1.9]">
          {block.text}
        </p>
      )
    case 'cards':
      return (
        <div className="pb-10">
          {block.cards.map(card => (
            <TableCard key={card.scene} card={card} labels={block.labels} />
          ))}
        </div>
      )
  }
}

/**
 * The labels leave out the first column, whose value is the scene, so cells[i] belongs to
 * labels[i]. With the header k, x, y, the row s, 1, 2 gives the heading "s" and the lines "x：1"
 * and "y：2".
 */
const TableCard = ({ card, labels }: { card: LegalCard; labels: string[] }) => (
  <section className="mb-8 rounded-10 border border-hair bg-paper-card px-13 py-11">
    <h3 className="font-serif text-13.5 text-ink">{card.scene}</h3>
    {card.cells.map((cell, index) => (
      <p key={labels[index] ?? index} className="mt-3 font-sans text-11.5 text-ink-faint leading-[1.7]">
        <span className="text-ink-ghost">{labels[index]}：</span>
        {cell}
      </p>
    ))}
  </section>
)
