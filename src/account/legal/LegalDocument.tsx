import type { LegalDocKey } from '@/shared/legalDocs.ts'
import { legalDocumentBlocks } from './legalDocumentBlocks.ts'
import type { LegalBlock, LegalCard } from './parseLegalDocument.ts'

export const LegalDocument = ({ doc }: { doc: LegalDocKey }) => (
  <article className="select-text break-words">
    {legalDocumentBlocks(doc).map((block, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a document never changes its order
      <Block key={index} block={block} />
    ))}
  </article>
)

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
