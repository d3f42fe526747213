/*
 * Lists the products as cards and puts the confirming sheet over the page when one is chosen. A
 * tap on a card's button stores that product, the sheet opens because it is no longer null, and
 * closing sets it back to null. The page launches nothing itself; the sheet decides what going on
 * means for the product.
 */
import { useState } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { GoodsConfirmSheet } from './GoodsConfirmSheet.tsx'
import { GoodsPicture } from './GoodsPicture.tsx'
import { GOODS_IMAGE_DISCLAIMER, GOODS_PRODUCTS, type GoodsProduct } from './goodsProducts.ts'

/** A small shop window. The store itself is outside the app. */
function GoodsPage() {
  useInviteShareMessage()
  // One value for both questions, whether the sheet is open and for which product, so the two
  // can't contradict each other.
  const [selected, setSelected] = useState<GoodsProduct | null>(null)
  // The sheet goes in as the shell's overlay and not among the cards, because it belongs above the
  // page and not in its flow.
  return (
    <PageShell
      header={<SecondaryPageHeader title="好物" onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-40"
      overlay={<GoodsConfirmSheet product={selected} onClose={() => setSelected(null)} />}
    >
      <div className="mx-auto max-w-560" {...testIdProps('chat.goods.screen')}>
        <section className="flex flex-col gap-14" {...testIdProps('chat.goods.section.goods')}>
          {GOODS_PRODUCTS.map(product => (
            <GoodsCard key={product.key} product={product} onView={() => setSelected(product)} />
          ))}
        </section>
        <p className="mt-24 text-balance text-center font-ui text-11 text-ink-faint leading-[1.7]">
          {GOODS_IMAGE_DISCLAIMER}
        </p>
      </div>
    </PageShell>
  )
}

/**
 * Only the button reacts, not the whole card. It doesn't say whether the product can be bought:
 * one without a store looks the same here, and the sheet gives the answer.
 */
const GoodsCard = ({ product, onView }: { product: GoodsProduct; onView: () => void }) => (
  <article
    className="flex items-center gap-14 rounded-16 border border-hair-soft bg-paper-card p-12 shadow-card"
    {...testIdProps(`chat.goods.item.${product.key}`)}
  >
    <GoodsPicture product={product} className="size-92 rounded-12" />
    <div className="min-w-0 flex-1">
      <h2 className="font-brush text-20 text-ink leading-[1.4]">{product.name}</h2>
      <p className="mt-6 font-body text-12 text-ink-faint leading-[1.6]">
        <Phrases>{product.line}</Phrases>
      </p>
    </div>
    <button
      type="button"
      className="tap-area relative shrink-0 rounded-16 border border-ochre/50 px-12 font-body text-13 text-ochre-d leading-[calc(30*var(--spacing))]"
      onClick={onView}
      {...testIdProps(`chat.goods.view.${product.key}`)}
    >
      去看看
    </button>
  </article>
)

/**
 * The router gets the wrapped page; the bare component stays private to this module.
 */
export default wrapPage(GoodsPage)
