/*
 * Holds the products on offer in the order in which the page shows them, with their stores taken
 * from the settings.
 */
import { settings } from '@config/settings.ts'
import type { MallTarget } from '@/platform/mallLauncher.ts'

export interface GoodsProduct {
  /**
   * Must be unique: it identifies the card in the list and is part of its test ids.
   */
  key: string
  name: string
  line: string
  imageFile: string
  /** Without one it isn't sold yet. */
  store?: MallTarget
}

export const GOODS_PRODUCTS: readonly GoodsProduct[] = [
  {
    key: 'fu',
    name: '平安符',
    line: '心安在内，从容在外',
    imageFile: 'fu.png',
    store: settings.amuletStore,
  },
  {
    key: 'pai',
    name: '平安牌',
    line: '方寸之间，自有乾坤',
    imageFile: 'pai.png',
    store: settings.plaqueStore,
  },
  { key: 'chuan', name: '手串', line: '一珠一念，精气自生', imageFile: 'chuan.png' },
]

export const GOODS_IMAGE_DISCLAIMER = '图片为概念图，非实物拍摄，实际商品以微信小店为准。'
