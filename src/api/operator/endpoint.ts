import type { HttpMethod, HttpResponse } from '@/platform/http/httpClient.ts'
import { asPlainObject } from '@/shared/values.ts'

export type Fields = Readonly<Record<string, unknown>>

/** "/lots/:lotId" needs the field `lotId`. */
type PathField<Path> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? Name | PathField<`/${Rest}`>
  : Path extends `${string}:${infer Name}`
    ? Name
    : never

export interface EndpointOptions<Result> {
  /** What is sent in place of the caller's fields. */
  write?: (fields: Fields) => Fields
  /** Without it the answer's body is the result. */
  read?: (body: unknown, fields: Fields, answer: HttpResponse) => Result
  /** Fields that travel in a header: its name, then the field's. */
  header?: readonly [name: string, field: string]
  textAnswer?: boolean
}

export interface Endpoint<Path extends string = string, Result = unknown> extends EndpointOptions<Result> {
  method: HttpMethod
  path: Path
}

/** Every method takes one object: fields named in the path go there, the others into the query or the body. */
export type OperatorCalls<Table> = {
  [Name in keyof Table]: Table[Name] extends Endpoint<infer Path, infer Result>
    ? [PathField<Path>] extends [never]
      ? (fields?: Fields) => Promise<Result>
      : (fields: Fields & Readonly<Record<PathField<Path>, string>>) => Promise<Result>
    : never
}

const endpoint =
  (method: HttpMethod) =>
  <Path extends string, Result = unknown>(
    path: Path,
    options: EndpointOptions<Result> = {},
  ): Endpoint<Path, Result> => ({ method, path, ...options })

export const get = endpoint('GET')
export const post = endpoint('POST')
export const put = endpoint('PUT')
export const patch = endpoint('PATCH')
export const remove = endpoint('DELETE')

/** Puts the family's prefix before each path. */
export function family<Table extends Record<string, Endpoint>>(prefix: string, table: Table): Table {
  const entries = Object.entries(table).map(([name, own]) => [name, { ...own, path: prefix + own.path }])
  return Object.fromEntries(entries)
}

/** A repeated request with the same key changes nothing more. */
export const byIdempotencyKey = { header: ['Idempotency-Key', 'idempotencyKey'] } as const

/** The result is one field of the answer. */
export const field = (name: string) => ({ read: (body: unknown) => recordOf(body)[name] })

export const nothing = { read: () => undefined }

export const recordOf = (value: unknown): Fields => asPlainObject(value) ?? {}
