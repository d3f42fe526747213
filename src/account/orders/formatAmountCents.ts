/** An amount in minor units, as the digits that the server sends. Anything else stays as it is. */
export function formatAmountCents(digits: string, currency = 'CNY'): string {
  const text = digits.trim()
  const [, sign, cents] = /^(-?)(\d+)$/.exec(text) ?? []
  if (cents === undefined) return text
  const padded = cents.padStart(3, '0')
  const amount = `${sign}${padded.slice(0, -2).replace(/^0+(?=\d)/, '')}.${padded.slice(-2)}`
  return currency === 'CNY' ? `¥${amount}` : `${amount} ${currency}`
}
