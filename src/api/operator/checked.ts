import { hasExactKeys } from '@/shared/values.ts'

/** Hands a value on only if it keeps to the rules; the error names the family, not the rule. */
export const checked =
  <Value>(isValid: (value: unknown) => value is Value, message: string) =>
  (value: unknown): Value => {
    if (!isValid(value)) throw new TypeError(message)
    return value
  }

export const isItemList = (value: unknown): value is { items: unknown[] } =>
  hasExactKeys(value, ['items']) && Array.isArray(value.items)
