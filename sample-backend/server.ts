import { createAdaptorServer } from '@hono/node-server'
import { createSampleApp } from './app.ts'
import { createWorld } from './core/World.ts'

export interface SampleBackend {
  origin: string
  close(): Promise<void>
}

/** Starts the local backend; port 0 takes a free one. */
export async function startSampleBackend({ port = 0, host = '127.0.0.1' } = {}): Promise<SampleBackend> {
  const server = createAdaptorServer({ fetch: createSampleApp(createWorld()).fetch })
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, host, resolve)
  })
  const address = server.address()
  const realPort = address && typeof address === 'object' ? address.port : port

  return {
    origin: `http://${host}:${realPort}`,
    close: () =>
      new Promise((resolve, reject) => {
        server.close(error => (error ? reject(error) : resolve()))
        // Open chat streams and keep-alive connections would hold the server back.
        if ('closeAllConnections' in server) server.closeAllConnections()
      }),
  }
}
