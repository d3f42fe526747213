/**
 * Toast texts for card purchases that can't be priced or have arrived.
 */
export const CARD_PURCHASE_TOASTS = {
  readFailed: '商品信息读取失败，请稍后重试',
  notForSale: '暂时买不到这类报告卡，请稍后重试',
  delisted: '该报告卡已下架或变更，请刷新后重试',
} as const

export const arrivedToast = (title: string) => `${title.trim()}已到账`
