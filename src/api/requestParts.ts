/** A path whose inserted values can't break out of their segment. */
export function path(parts: TemplateStringsArray, ...values: string[]): string {
  return String.raw({ raw: parts }, ...values.map(encodeURIComponent))
}

/** The fields that say something: no empty text, no false, no 0, nothing absent. */
export function given<T extends object>(fields: T): Partial<T> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value)) as Partial<T>
}

export interface PageOptions {
  page?: number
  pageSize?: number
}

/** Without a page the server gives the whole list. */
export function pageQuery({ page, pageSize }: PageOptions = {}) {
  return page === undefined ? {} : { page, pageSize }
}
