import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const root = fileURLToPath(new URL('..', import.meta.url))
const alias = { '@': `${root}src`, '@config': `${root}config`, '@sample-backend': `${root}sample-backend` }

/** Starts the sample backend on a free port and points this process's build settings at it. */
export async function startLocalBackend() {
  const { startSampleBackend } = await importTypeScript('sample-backend/server.ts')
  const { localEnvironment } = await importTypeScript('config/localEnvironment.ts')
  const backend = await startSampleBackend({ port: 0, host: '127.0.0.1' })
  Object.assign(process.env, localEnvironment(backend.origin))
  return backend
}

async function importTypeScript(path) {
  const { module } = await runnerImport(root + path, { root, configFile: false, resolve: { alias } })
  return module
}
