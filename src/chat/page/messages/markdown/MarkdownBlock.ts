/**
 * The kinds of block that readMarkdownBlock makes and MarkdownBlockView draws, told apart by
 * `type`; inline marks are still in their words.
 */
export type MarkdownBlock =
  | { type: 'code'; lang?: string; text: string }
  | { type: 'rule' }
  | { type: 'heading'; level: number; text: string }
  | { type: 'quote'; text: string }
  | { type: 'table'; headers: readonly string[]; rows: readonly (readonly string[])[] }
  /** `start` is the number of the first item. */
  | { type: 'list'; ordered: boolean; items: readonly string[]; start?: number }
  | { type: 'paragraph'; text: string }
