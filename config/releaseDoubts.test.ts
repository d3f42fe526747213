/*
 * Feeds releaseDoubts with settings that androidAppSettings makes, so each row is written as
 * environment variables. A row changes the complete environment and lists the patterns of the
 * doubts it expects.
 */
import { expect, test } from 'vitest'
import { androidAppSettings } from './androidApp.ts'
import { releaseDoubts } from './releaseDoubts.ts'

const complete = {
  TAVIK_API_ORIGIN: 'https://api.example',
  TAVIK_WEB_ORIGIN: 'https://web.example',
  TAVIK_STATIC_HOST: 'https://static.example/',
  TAVIK_OTA_PUBLIC_KEY: 'key',
  TAVIK_RELEASE_SEQUENCE: '7',
}
/**
 * With this as static host, even the missing key in the last row raises no doubt.
 */
const local = 'http://127.0.0.1:4000'

test.each([
  { name: 'nothing', env: {}, doubts: [] },
  { name: 'the key', env: { TAVIK_OTA_PUBLIC_KEY: '' }, doubts: [/updates are off: TAVIK_OTA_PUBLIC_KEY/] },
  { name: 'the sequence', env: { TAVIK_RELEASE_SEQUENCE: '' }, doubts: [/TAVIK_RELEASE_SEQUENCE/] },
  { name: 'a port', env: { TAVIK_STATIC_HOST: 'https://a.example:8443' }, doubts: [/TAVIK_STATIC_HOST/] },
  { name: 'a path', env: { TAVIK_STATIC_HOST: 'https://a.example/b' }, doubts: [/TAVIK_STATIC_HOST/] },
  {
    name: 'unsafe addresses',
    env: { TAVIK_API_ORIGIN: 'http://a.example', TAVIK_ASSET_ORIGIN: 'http://b.example' },
    doubts: [/https: http:\/\/a\.example, http:\/\/b\.example$/],
  },
  {
    name: 'nothing on this machine',
    env: { TAVIK_API_ORIGIN: local, TAVIK_STATIC_HOST: local, TAVIK_OTA_PUBLIC_KEY: '' },
    doubts: [],
  },
])('a release is told of $name', ({ env, doubts }) => {
  // The whole list is compared, so an extra doubt, a missing one or another order fails the row.
  expect(releaseDoubts(androidAppSettings({ ...complete, ...env }, true))).toEqual(
    doubts.map(doubt => expect.stringMatching(doubt)),
  )
})
