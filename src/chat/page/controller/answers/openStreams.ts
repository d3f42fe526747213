interface OpenStream {
  abort(): void
  /** An answer that isn't whole yet: the next message waits behind it. */
  isAnswering(): boolean
}

export type OpenStreams = ReturnType<typeof createOpenStreams>

/** The page's open streams: each key once, and each run with the stream that serves it. */
export function createOpenStreams() {
  const streams = new Map<string, OpenStream>()
  const keyByRun = new Map<string, string>()

  return {
    has: (key: string) => streams.has(key),
    isEmpty: () => streams.size === 0,
    isAnswering: () => [...streams.values()].some(stream => stream.isAnswering()),
    isCurrent: (key: string, stream: OpenStream) => streams.get(key) === stream,

    add(key: string, stream: OpenStream) {
      streams.get(key)?.abort()
      streams.set(key, stream)
    },
    serve: (key: string, runId: string) => void keyByRun.set(runId, key),
    isServed: (runId: string) => keyByRun.has(runId),
    servedRunIds: (): ReadonlySet<string> => new Set(keyByRun.keys()),

    /** The stream has ended; the answer tells which runs it served. */
    remove(key: string): string[] {
      streams.delete(key)
      const runIds = [...keyByRun].filter(([, served]) => served === key).map(([runId]) => runId)
      for (const runId of runIds) keyByRun.delete(runId)
      return runIds
    },

    abortAll() {
      const aborted = [...streams.values()]
      streams.clear()
      keyByRun.clear()
      for (const stream of aborted) stream.abort()
    },
  }
}
