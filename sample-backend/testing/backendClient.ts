/*
 * Runs the sample backend inside the test process and wraps its origin in a small client. Requests
 * go through `send`: `call` reads an answer as one JSON value, `stream` waits for the end of an
 * event stream and cuts it into frames, and `signIn` is a `call` that hands back the tokens for
 * later options.
 */
import { type SampleBackend, startSampleBackend } from '../server.ts'

export interface Frame {
  event: string
  data: string
}

interface CallOptions {
  method?: string
  body?: unknown
  token?: string
  headers?: Readonly<Record<string, string>>
}

export type SampleClient = Awaited<ReturnType<typeof startBackend>>

/** A running backend for tests, and the plainest way to talk to it. */
export async function startBackend() {
  const backend: SampleBackend = await startSampleBackend()

  // A body turns the default method from GET into POST. The caller's headers are spread last, so
  // they can replace the content type and the bearer token.
  const send = (
    path: string,
    { body, token, headers, method = body === undefined ? 'GET' : 'POST' }: CallOptions = {},
  ) =>
    fetch(backend.origin + path, {
      method,
      headers: {
        'content-type': 'application/json',
        ...(token && { authorization: `Bearer ${token}` }),
        ...headers,
      },
      body: body === undefined ? undefined : JSON.stringify(body),
    })

  async function call(path: string, options?: CallOptions) {
    const answer = await send(path, options)
    // Read as text first, because `JSON.parse` throws on an empty body; that becomes null here.
    const text = await answer.text()
    return { status: answer.status, body: text ? JSON.parse(text) : null }
  }

  return {
    origin: backend.origin,
    close: backend.close,
    call,
    async signIn(phone: string) {
      const { body } = await call('/api/v1/channel/h5/otp/verify', {
        body: { phone, region: 'CN', otp: '123456' },
      })
      return body.session as { accessToken: string; refreshToken: string }
    },
    /** The frames of a chat stream, up to its end. */
    async stream(path: string, options: CallOptions): Promise<Frame[]> {
      const text = await (await send(path, options)).text()
      const blocks = text.split('\n\n').filter(block => block.startsWith('event:'))
      return blocks.map(block => {
        // Takes the first two lines and strips their field names: `event: delta` gives `delta`.
        const [event = '', data = ''] = block.split('\n').map(line => line.replace(/^\w+: ?/, ''))
        return { event, data }
      })
    },
  }
}
