import { HTTPException } from 'hono/http-exception'
import type { ContentfulStatusCode } from 'hono/utils/http-status'

/** An error answer as the client reads it: `throw refusal(409, 'CODE', '给用户看的一句话')`. */
export function refusal(
  status: number,
  code: string,
  message: string,
  more: { vars?: Record<string, unknown>; [field: string]: unknown } = {},
) {
  const body = JSON.stringify({ code, message, vars: {}, ...more })
  const res = new Response(body, { status, headers: { 'content-type': 'application/json' } })
  return new HTTPException(status as ContentfulStatusCode, { res, message })
}
