/** Names under which personal data hides, in objects as well as in running text. */
const REDACTED_KEYS = [
  'name',
  '姓名',
  '昵称',
  '称呼',
  'input',
  'value',
  'phone',
  'mobile',
  '手机号',
  'idcard',
  'birthday',
  '生日',
]

const REDACTED = '[redacted]'

const ADDRESS_QUERY = /(https?:\/\/[^\s"'?]*)\?[^\s"']*/gi
const MAINLAND_MOBILE = /(?<!\d)(1[3-9]\d)\d{4}(\d{4})(?!\d)/g

// Quotes as in JSON, also in JSON inside a JSON text. A quoted value goes whole, with its blanks and commas.
const KEY = `(?:${REDACTED_KEYS.join('|')})\\\\?["']?\\s*[:=：＝]\\s*`
const QUOTED_VALUE = '(\\\\?")(?:\\\\.|[^"\\\\])*?(?:\\2|$)'
const PLAIN_VALUE = '[^\\s,;，。]+'
const KEYED_VALUE = new RegExp(`(${KEY})(?:${QUOTED_VALUE}|${PLAIN_VALUE})`, 'gi')

/** Takes personal data out of a text that leaves the device. */
export function redactLogText(text: string, maxLength: number): string {
  return text
    .replace(ADDRESS_QUERY, '$1')
    .replace(MAINLAND_MOBILE, '$1****$2')
    .replace(KEYED_VALUE, `$1$2${REDACTED}$2`)
    .slice(0, maxLength)
}

/** Leaves personal data out while an object is written as JSON. */
export function redactProperty(key: string, value: unknown): unknown {
  return REDACTED_KEYS.includes(key.toLowerCase()) ? REDACTED : value
}
