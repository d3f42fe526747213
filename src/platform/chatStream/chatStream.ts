/*
 * Sends a request whose answer arrives as server-sent events and hands the events to the caller
 * one by one. `receive` waits for the headers, turns a refused status into an error and gives an
 * accepted body to `readFrames`, which decodes and splits it piece by piece. End, failure,
 * time-out and abort all meet in `settle`, where only the first one counts. A single timer guards
 * first the wait for the headers, then each silence in the body.
 */
import { clock } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { decodeBody, failureText, httpRefusal, isSuccess } from '../http/exchange.ts'
import { createSseSplitter } from './createSseSplitter.ts'
import type { SseFrame } from './parseSseFrame.ts'

export interface ChatStreamOptions {
  url: string
  method?: string
  headers?: Readonly<Record<string, string>>
  body?: unknown
  /** Longest wait for the response headers. */
  timeoutMs?: number
}

/** After `onDone` or `onError` nothing more is called. */
export interface ChatStreamHandlers {
  onFrame(frame: SseFrame): void
  onError(error: unknown): void
  onDone(): void
}

export interface ChatStream {
  /** `abort` ends the stream silently. */
  open(options: ChatStreamOptions, handlers: ChatStreamHandlers): { abort(): void }
}

/** Longest silence between two pieces of the answer. */
const IDLE_TIMEOUT_MS = 90_000

export const chatStream: ChatStream = {
  open(options, { onFrame, onError, onDone }) {
    const transfer = new AbortController()
    let isSettled = false
    let stopTimer = () => {}

    // The flag is set before the transfer is aborted, because the abort makes a pending `fetch` or
    // read fail, and that failure must find the stream settled.
    function settle(tell: () => void) {
      if (isSettled) return
      isSettled = true
      stopTimer()
      transfer.abort()
      tell()
    }
    const end = () => settle(onDone)
    const abort = () => settle(() => {})
    const fail = (error: unknown) => (isAbort(error) ? abort() : settle(() => onError(error)))

    // Replaces the running timer, so there is one at most. A settled stream gets none: `onFrame`
    // may have aborted just before the next round of reading.
    function failAfter(ms: number, error: HttpError) {
      stopTimer()
      if (isSettled) return
      stopTimer = clock.after(ms, () => fail(error))
    }
    const failWhenIdle = () => failAfter(IDLE_TIMEOUT_MS, timeout('idle timeout', IDLE_TIMEOUT_MS))

    async function receive() {
      if (options.timeoutMs) failAfter(options.timeoutMs, timeout('timeout', options.timeoutMs))
      const response = await fetch(options.url, streamRequest(options, transfer.signal)).catch(connectionLost)
      if (!isSuccess(response.status)) {
        // An error text that never ends must not hang the chat: the error counts without it.
        failAfter(IDLE_TIMEOUT_MS, httpRefusal(response.status))
        throw httpRefusal(response.status, decodeBody(await response.text().catch(() => '')))
      }
      if (response.body) await readFrames(response.body.getReader())
    }

    async function readFrames(reader: ReadableStreamDefaultReader<Uint8Array>) {
      const splitter = createSseSplitter()
      // One decoder for the whole body: it keeps the bytes of a character that is cut between two
      // pieces.
      const decoder = new TextDecoder()
      for (;;) {
        failWhenIdle()
        const { value, done: isOver } = await reader.read().catch(connectionLost)
        if (isSettled) return
        const { frames, done } = isOver
          ? splitter.flush()
          : splitter.push(decoder.decode(value, { stream: true }))
        for (const frame of frames) onFrame(frame)
        if (isOver || done) return
      }
    }

    receive().then(end, fail)
    return { abort }
  },
}

function streamRequest(
  { method = 'POST', headers, body }: ChatStreamOptions,
  signal: AbortSignal,
): RequestInit {
  const sentHeaders = new Headers({ 'content-type': 'application/json', accept: 'text/event-stream' })
  // `set` ignores case, so a caller's `Accept` replaces the default instead of joining it.
  for (const [name, value] of Object.entries(headers ?? {})) sentHeaders.set(name, value)
  return { method, headers: sentHeaders, body: JSON.stringify(body), signal }
}

function timeout(what: string, ms: number): HttpError {
  return new HttpError('timeout', `chat-stream ${what} ${ms}ms`)
}

/**
 * Passes an abort on unchanged, since `fail` knows it by its name and then stays silent.
 */
function connectionLost(cause: unknown): never {
  throw isAbort(cause) ? cause : new HttpError('network', failureText(cause), { cause })
}

function isAbort(failure: unknown): boolean {
  return failure instanceof Error && failure.name === 'AbortError'
}
