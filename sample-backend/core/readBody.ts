import type { Context } from 'hono'
import { textOf } from '@/shared/looseFields.ts'
import { refusal } from './refusal.ts'

export type Body = Record<string, unknown>

/** The JSON object that a call sent; a missing body reads as an empty one. */
export async function readBody(c: Context): Promise<Body> {
  const text = await c.req.text()
  if (!text) return {}
  try {
    const body: unknown = JSON.parse(text)
    if (body && typeof body === 'object' && !Array.isArray(body)) return body as Body
  } catch {
    // Falls through to the refusal below.
  }
  throw refusal(400, 'INVALID_BODY', '请求内容不正确')
}

export function requiredText(body: Body, field: string) {
  const value = textOf(body[field]).trim()
  if (!value) throw refusal(400, 'INVALID_BODY', `缺少 ${field}`)
  return value
}
