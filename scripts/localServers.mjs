import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const root = fileURLToPath(new URL('..', import.meta.url))
const alias = { '@': `${root}src`, '@config': `${root}config`, '@sample-backend': `${root}sample-backend` }

/** Starts the sample backend on a free port and points this process's build settings at it. */
export async function startLocalBackend() {
  const { startSampleBackend } = await importTypeScript('sample-backend/server.ts')
  const { localEnvironment } = await importTypeScript('config/localEnvironment.ts')
  const backend = await startSampleBackend({ port: 0, host: '127.0.0.1' })
  Object.assign(process.env, localEnvironment(backend.origin), { TAVIK_OTA_PUBLIC_KEY: backend.otaPublicKey })
  return backend
}

async function importTypeScript(path) {
  const { NODE_ENV } = process.env
  const { module } = await runnerImport(root + path, { root, configFile: false, resolve: { alias } })
  // The import leaves "development" behind, and every later build would carry React's slow half.
  if (NODE_ENV === undefined) delete process.env.NODE_ENV
  else process.env.NODE_ENV = NODE_ENV
  return module
}
