/*
 * Shows a product's thumbnail, cropped to fill a box whose size and corners the caller sets
 * through className. The alt text is empty because the product's name is written beside it.
 */
import { assetUrl, GOODS_IMAGE_BASE, thumbUrl } from '@/platform/assetUrl.ts'
import { classNames } from '@/ui/classNames.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import type { GoodsProduct } from './goodsProducts.ts'

export const GoodsPicture = ({ product, className }: { product: GoodsProduct; className: string }) => (
  <div className={classNames('shrink-0 overflow-hidden border border-hair-soft bg-paper-2', className)}>
    <img
      className={noMenuImageClass('size-full object-cover')}
      src={assetUrl(GOODS_IMAGE_BASE, thumbUrl(product.imageFile))}
      alt=""
      draggable={false}
    />
  </div>
)
