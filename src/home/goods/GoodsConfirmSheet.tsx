/*
 * Asks before the user leaves for the store, and then opens it or says that it isn't available
 * yet. The product is the only input that matters: it opens the sheet, fills it and holds the
 * store to launch. Cancelling and going on both end in onClose, upon which the parent has to set
 * the product to null, since the sheet keeps no state of its own.
 */
import { mallLauncher } from '@/platform/mallLauncher.ts'
import { notifier } from '@/platform/notifier.ts'
import { Button } from '@/ui/Button.tsx'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { GoodsPicture } from './GoodsPicture.tsx'
import type { GoodsProduct } from './goodsProducts.ts'

interface GoodsConfirmSheetProps {
  /** Null while the sheet is closed. */
  product: GoodsProduct | null
  /**
   * Called for cancelling, for the sheet's own closing and after going on.
   */
  onClose: () => void
}

/** Tells that the way on leads out of the app. */
export function GoodsConfirmSheet({ product, onClose }: GoodsConfirmSheetProps) {
  // There are two ways to the notice: the product has no store, as with 手串, or the launcher can't
  // open that store here. In both cases nothing is launched.
  function handleGo() {
    const store = product?.store
    // The launch isn't awaited, so the sheet closes at once and not when the store has opened.
    if (store && mallLauncher.canLaunch(store)) void mallLauncher.launch(store)
    else notifier.toast('敬请期待')
    onClose()
  }

  // The contents read the product's fields, so they are rendered only while there is one.
  return (
    <BottomSheet
      visible={product !== null}
      onClose={onClose}
      testIdPrefix="chat.goods"
      className="px-24 pt-8 pb-[calc(env(safe-area-inset-bottom,0px)+20*var(--spacing))]"
    >
      {product && (
        <div {...testIdProps('chat.goods.confirm')}>
          <div className="mx-auto h-4 w-36 rounded-full bg-hair" />
          <div className="mt-20 flex items-center gap-14">
            <GoodsPicture product={product} className="size-50 rounded-10" />
            <div className="min-w-0">
              <h2 className="font-brush text-18 text-ink leading-[1.4]">即将前往微信小店</h2>
              <p className="mt-4 font-body text-12 text-ink-soft leading-[1.6]">
                「{product.name}」· {product.line}
              </p>
            </div>
          </div>
          <p className="mt-18 font-body text-13 text-ink-faint leading-[1.7]">
            将离开当前应用，跳转到微信小店购买。
          </p>
          <div className="mt-20 flex gap-12">
            <Button
              variant="secondary"
              size="tall"
              className="flex-1"
              onClick={onClose}
              {...testIdProps('chat.goods.cancel')}
            >
              取消
            </Button>
            <Button
              variant="primary"
              size="tall"
              className="flex-2 bg-none! bg-[#07C160]! text-white!"
              onClick={handleGo}
              {...testIdProps('chat.goods.go')}
            >
              去看看
            </Button>
          </div>
        </div>
      )}
    </BottomSheet>
  )
}
