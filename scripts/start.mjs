/*
 * Brings up the sample backend and a Vite development server for working by hand, then prints
 * their addresses and the accounts to sign in with.
 */
import { ensurePackages } from './ensurePackages.mjs'

ensurePackages()
const { createServer } = await import('vite')
const { startLocalBackend } = await import('./localServers.mjs')

/**
 * Comes before `createServer`, so that Vite starts with the backend's settings already in
 * `process.env`.
 */
const backend = await startLocalBackend()
const client = await createServer({ server: { host: '127.0.0.1' } })
await client.listen()

console.log(`
  塔维明途        ${client.resolvedUrls.local[0]}
  As on a phone   ${client.resolvedUrls.local[0]}?shell=100
  Kit and icons   ${client.resolvedUrls.local[0]}playground/index.html
  Sample backend  ${backend.origin}

  Sign in with the code 123456, all but the new user also with the password tavik1234:
    13800000001   a furnished account
    13800000002   a new user, before the onboarding
    13800000003   a user without membership, cards or credits
`)
