/** The row of a column whose part is not set yet. No year of the lunar table has a leap first month (-1). */
export const WHEEL_UNSET = -1
export const WHEEL_PLACEHOLDER_TEXT = '请选择'

type Clamp = (x: number) => number

/** Row of a value in a column that counts up from `min`, with one not-set row at `placeholderIndex`. */
export function numericWheelIndex(
  value: number,
  min: number,
  clamp: Clamp,
  allowUnset: boolean,
  placeholderIndex = 0,
): number {
  if (allowUnset && !Number.isFinite(value)) return placeholderIndex
  const index = clamp(value) - min
  return allowUnset && index >= placeholderIndex ? index + 1 : index
}

export function numericWheelValue(
  index: number,
  min: number,
  clamp: Clamp,
  allowUnset: boolean,
  placeholderIndex = 0,
): number {
  if (allowUnset && index === placeholderIndex) return Number.NaN
  return clamp(min + (allowUnset && index > placeholderIndex ? index - 1 : index))
}

/** Row of a value in a column made of a list; its not-set row comes first. */
export function listWheelIndex(value: number, options: readonly number[], allowUnset: boolean): number {
  const position = options.indexOf(value)
  return allowUnset ? position + 1 : Math.max(0, position)
}

export function listWheelValue(index: number, options: readonly number[], allowUnset: boolean): number {
  if (allowUnset && index <= 0) return Number.NaN
  return options[clampIndex(allowUnset ? index - 1 : index, options)] ?? Number.NaN
}

/** A column shows its not-set row only while its part is not set. */
export function visibleWheelOptions(options: readonly number[], allowUnset: boolean): readonly number[] {
  return allowUnset ? options : options.filter(option => option !== WHEEL_UNSET)
}

export function toVisibleWheelIndex(options: readonly number[], index: number, allowUnset: boolean): number {
  return translateIndex(options, visibleWheelOptions(options, allowUnset), index)
}

export function fromVisibleWheelIndex(
  options: readonly number[],
  visibleIndex: number,
  allowUnset: boolean,
): number {
  return translateIndex(visibleWheelOptions(options, allowUnset), options, visibleIndex)
}

function translateIndex(from: readonly number[], to: readonly number[], index: number): number {
  return Math.max(0, to.indexOf(from[clampIndex(index, from)] ?? Number.NaN))
}

function clampIndex(index: number, options: readonly unknown[]): number {
  return Math.min(Math.max(0, index), Math.max(0, options.length - 1))
}
