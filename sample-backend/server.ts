import { createAdaptorServer } from '@hono/node-server'
import { createSampleApp } from './app.ts'
import { createWorld } from './core/World.ts'
import { createUpdateKey } from './updates/UpdateKey.ts'

export interface SampleBackend {
  origin: string
  /** Names the signer of the web bundles that this backend offers: the build settings' update key. */
  otaPublicKey: string
  close(): Promise<void>
}

/** Starts the local backend; port 0 takes a free one. */
export async function startSampleBackend({ port = 0, host = '127.0.0.1' } = {}): Promise<SampleBackend> {
  const updateKey = await createUpdateKey()
  const server = createAdaptorServer({ fetch: createSampleApp(createWorld(updateKey)).fetch })
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, host, resolve)
  })
  const address = server.address()
  const realPort = address && typeof address === 'object' ? address.port : port

  return {
    origin: `http://${host}:${realPort}`,
    otaPublicKey: updateKey.publicKey,
    close: () =>
      new Promise((resolve, reject) => {
        server.close(error => (error ? reject(error) : resolve()))
        // Open chat streams and keep-alive connections would hold the server back.
        if ('closeAllConnections' in server) server.closeAllConnections()
      }),
  }
}
