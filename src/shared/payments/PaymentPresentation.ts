import { hasExactKeys, isBoundedText, isOneOf, isPlainObject, type PlainObject } from '../values.ts'

const LISTED_TEXTS = {
  currencySymbol: ['¥', '$'],
  channelText: ['微信支付', '在线支付', 'App Store 内购', 'Apple 支付'],
  channelGlyph: ['微', '付', ''],
  channelTone: ['wechat', 'neutral'],
  waitingText: [
    '正在拉起微信支付…',
    '正在前往安全支付页面…',
    '正在拉起 Apple 支付…',
    '正在开通 Apple 自动续费…',
  ],
} as const

type ListedTexts = typeof LISTED_TEXTS

/** How the server wants a price and its payment channel shown. */
export type PaymentPresentation = { amountText: string } & {
  [Field in keyof ListedTexts]: ListedTexts[Field][number]
}

/** Stands in the payment sheet until the price is known. */
export const WECHAT_WITHOUT_PRICE: PaymentPresentation = {
  currencySymbol: '¥',
  amountText: '',
  channelText: '微信支付',
  channelGlyph: '微',
  channelTone: 'wechat',
  waitingText: '正在拉起微信支付…',
}

const FIELDS = ['amountText', ...Object.keys(LISTED_TEXTS)]

export function isValidPaymentPresentation(value: unknown): value is PaymentPresentation {
  return hasExactKeys(value, FIELDS) && hasListedTexts(value) && isBoundedText(value.amountText, 80)
}

/** For what this device stored: its amount may be any text, and later versions may have added keys. */
export function isStoredPaymentPresentation(value: unknown): value is PaymentPresentation {
  return isPlainObject(value) && hasListedTexts(value) && typeof value.amountText === 'string'
}

function hasListedTexts(value: PlainObject): boolean {
  return Object.entries(LISTED_TEXTS).every(([field, texts]) => isOneOf<unknown>(texts, value[field]))
}

/** The price with its currency, which the server doesn't always write into the amount. */
export const paymentAmountText = ({ currencySymbol, amountText }: PaymentPresentation) =>
  /^[0-9]/.test(amountText) ? currencySymbol + amountText : amountText
