// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type ChatStreamOptions, chatStream } from './chatStream.ts'

// Only these two timers are faked, so what the fetch promises and streams need to move on, such as
// microtasks, still runs for real.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})

afterEach(() => {
  vi.useRealTimers()
  // The stubbed `fetch` is a global and would otherwise outlast its test.
  vi.unstubAllGlobals()
})

const utf8 = new TextEncoder()

/** Opens a stream against a server that the test plays. */
function openStream(options: Partial<ChatStreamOptions> = {}, onFrame: (data: string) => void = () => {}) {
  const log: unknown[] = []
  // Filled in once `fetch` is called. `open` does that before it returns, so a test can look at
  // the request at once.
  let respond: (response: Response) => void = () => {}
  let body: ReadableStreamDefaultController<Uint8Array> | undefined
  const fetchMock = vi.fn<typeof fetch>(
    (_url, init) =>
      new Promise((resolve, reject) => {
        respond = resolve
        init?.signal?.addEventListener('abort', () => {
          const aborted = new DOMException('This operation was aborted', 'AbortError')
          reject(aborted)
          body?.error(aborted)
        })
      }),
  )
  vi.stubGlobal('fetch', fetchMock)
  const { abort } = chatStream.open(
    { url: 'https://api.example/chat', ...options },
    {
      onFrame(frame) {
        log.push(frame.data)
        onFrame(frame.data)
      },
      onError: error => log.push(error),
      onDone: () => log.push('done'),
    },
  )
  // Moves the clock by nothing, but lets waiting promise callbacks run, so that the log is up to
  // date afterwards.
  const settled = () => vi.advanceTimersByTimeAsync(0)
  return {
    abort,
    log,
    settled,
    request: () => fetchMock.mock.calls[0]?.[1],
    async answer(status = 200) {
      // `start` runs inside the constructor, so `body` is set before the code under test gets the
      // response.
      const stream = new ReadableStream<Uint8Array>({
        start(controller) {
          body = controller
        },
      })
      respond(new Response(stream, { status }))
      await settled()
    },
    async send(chunk: string | Uint8Array) {
      // Raw bytes are accepted too, so that a test can cut a piece in the middle of a character.
      body?.enqueue(typeof chunk === 'string' ? utf8.encode(chunk) : chunk)
      await settled()
    },
    async close() {
      body?.close()
      await settled()
    },
    async breakOff() {
      body?.error(new TypeError('network error'))
      await settled()
    },
  }
}

test('events arrive as they come, and the end of the answer ends the stream', async () => {
  const stream = openStream({ body: { text: '问' }, headers: { Accept: 'text/plain' } })
  expect(stream.request()).toMatchObject({ method: 'POST', body: '{"text":"问"}' })
  expect(Object.fromEntries(new Headers(stream.request()?.headers))).toEqual({
    'content-type': 'application/json',
    accept: 'text/plain',
  })
  await stream.answer()
  const bytes = utf8.encode('data: 卦\n\ndata: 象\n\ndata: 终')
  // `data: ` takes six bytes and 卦 three, so the first piece ends after the first byte of 卦.
  // Nothing may be reported until the rest has come. 终 lacks its blank line and appears only when
  // the body closes.
  await stream.send(bytes.slice(0, 7))
  expect(stream.log).toEqual([])
  await stream.send(bytes.slice(7))
  expect(stream.log).toEqual(['卦', '象'])
  await stream.close()
  expect(stream.log).toEqual(['卦', '象', '终', 'done'])
})

test('the end marker ends the stream and cancels the request', async () => {
  const stream = openStream()
  await stream.answer()
  await stream.send('data: 1\n\ndata: [DONE]\n\ndata: 2\n\n')
  expect(stream.log).toEqual(['1', 'done'])
  expect(stream.request()?.signal?.aborted).toBe(true)
})

test('without response headers the stream fails after its time-out', async () => {
  const stream = openStream({ timeoutMs: 60_000 })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(stream.log).toEqual([
    expect.objectContaining({ kind: 'timeout', message: 'chat-stream timeout 60000ms' }),
  ])
  // The abort makes the pending `fetch` reject as well, but the stream is settled by then, so the
  // log holds one error.
  expect(stream.request()?.signal?.aborted).toBe(true)
})

test('a silence of 90 seconds fails the stream, a piece every minute keeps it open', async () => {
  const stream = openStream({ timeoutMs: 60_000 })
  await stream.answer()
  // Three minutes pass here, more than either limit. The headers have ended the 60-second wait,
  // and each piece starts the 90 seconds anew, even the ping, which yields no event.
  for (const piece of ['data: 1\n\n', ': ping\n\n', 'data: 2\n\n']) {
    await vi.advanceTimersByTimeAsync(60_000)
    await stream.send(piece)
  }
  await vi.advanceTimersByTimeAsync(89_999)
  expect(stream.log).toEqual(['1', '2'])
  await vi.advanceTimersByTimeAsync(1)
  expect(stream.log.at(-1)).toMatchObject({ kind: 'timeout', message: 'chat-stream idle timeout 90000ms' })
})

test.each([
  { text: '{"code":"X"}', body: { code: 'X' } },
  { text: '<h1>Bad gateway</h1>', body: '<h1>Bad gateway</h1>' },
  { text: '', body: undefined },
])('a refusal carries its decoded body: $text', async ({ text, body }) => {
  const stream = openStream()
  await stream.answer(502)
  await stream.send(text || new Uint8Array())
  await stream.close()
  expect(stream.log).toMatchObject([{ kind: 'http', message: 'HTTP 502', status: 502, body }])
})

test('a refusal whose text never ends is reported without it', async () => {
  const stream = openStream({ timeoutMs: 60_000 })
  await stream.answer(500)
  await stream.send('{"code":')
  // The refusal has replaced the 60-second limit with one of 90 seconds. When that runs out, the
  // half-read text is given up and the status is reported alone.
  await vi.advanceTimersByTimeAsync(90_000)
  expect(stream.log).toMatchObject([{ kind: 'http', status: 500, body: undefined }])
})

test('a broken connection keeps what came before it', async () => {
  const stream = openStream()
  await stream.answer()
  await stream.send('data: 1\n\n')
  await stream.breakOff()
  expect(stream.log).toEqual(['1', expect.objectContaining({ kind: 'network', message: 'network error' })])
})

test('a reader that throws fails the stream with its own error', async () => {
  const fault = new Error('unknown event')
  // The helper logs the frame before it calls this, hence the 1 in the log. The throw leaves the
  // reading loop, so the second frame is never handed over.
  const stream = openStream({}, () => {
    throw fault
  })
  await stream.answer()
  await stream.send('data: 1\n\ndata: 2\n\n')
  expect(stream.log).toEqual(['1', fault])
})

test('an aborted stream stays silent, whenever it is aborted', async () => {
  const connecting = openStream({ timeoutMs: 60_000 })
  connecting.abort()
  // Longer than both the 60 and the 90 seconds, so a timer left running would show up in the log.
  await vi.advanceTimersByTimeAsync(100_000)
  expect(connecting.log).toEqual([])

  const reading = openStream({}, () => reading.abort())
  await reading.answer()
  await reading.send('data: 1\n\ndata: 2\n\n')
  await vi.advanceTimersByTimeAsync(100_000)
  // Both events came in one piece, and the frames of a piece are handed over without a look at the
  // abort between them. What stays out is any `done` or error.
  expect(reading.log).toEqual(['1', '2'])

  const over = openStream()
  await over.answer()
  await over.close()
  over.abort()
  expect(over.log).toEqual(['done'])
  // Counts for all three streams: each way of ending has to stop its timer.
  expect(vi.getTimerCount()).toBe(0)
})
