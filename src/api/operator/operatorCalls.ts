/*
 * Sends the operator requests that the endpoint tables describe. Each call runs the endpoint's
 * write, moves the header and path fields to their places, puts the remainder into the body or the
 * query, and lets read shape the answer.
 */
import type { HttpMethod, HttpQuery } from '@/platform/http/httpClient.ts'
import type { ApiTransport } from '../apiCalls.ts'
import type { Endpoint, Fields, OperatorCalls } from './endpoint.ts'

const METHODS_WITH_BODY: readonly HttpMethod[] = ['POST', 'PUT', 'PATCH']

/** Sent as "true" or not at all. */
const FLAGS = ['includeArchived', 'includeAll']

/** Turns a table of endpoints into methods that send one request each. */
export function operatorCalls<Table extends Record<string, Endpoint>>(
  { http, config, withSessionRefresh }: ApiTransport,
  table: Table,
): OperatorCalls<Table> {
  async function call(endpoint: Endpoint, fields: Fields = {}) {
    const { method, header, write, read, textAnswer } = endpoint
    // A copy, because the deletes below would otherwise change the caller's own object. Header and
    // path values are still taken from `fields`, so they are there even if write leaves them out.
    const rest = { ...(write ? write(fields) : fields) }
    const headers: Record<string, string> = { ...config.defaultHeaders }
    if (header) {
      const [name, field] = header
      const value = fields[field]
      if (value !== undefined) headers[name] = String(value)
      delete rest[field]
    }
    const path = endpoint.path.replace(/:(\w+)/g, (_, name: string) => {
      delete rest[name]
      return encodeURIComponent(String(fields[name]))
    })
    const content = METHODS_WITH_BODY.includes(method) ? { body: rest } : { query: queryOf(rest) }
    const request = { method, url: config.baseUrl + path, headers, textAnswer, ...content }
    const answer = await withSessionRefresh(request, http.request)
    return read ? read(answer.data, fields, answer) : answer.data
  }

  const calls = Object.entries(table).map(([name, endpoint]) => [
    name,
    (fields?: Fields) => call(endpoint, fields),
  ])
  return Object.fromEntries(calls)
}

function queryOf(fields: Fields): HttpQuery {
  const query: Record<string, string> = {}
  for (const [name, value] of Object.entries(fields)) {
    // The text of a list is its entries, joined with commas.
    const text = String(value ?? '')
    // A false is left out only for the names in FLAGS; under another name it is sent as "false".
    const isUnsetFlag = value === false && FLAGS.includes(name)
    if (text !== '' && !isUnsetFlag) query[name] = text
  }
  return query
}
