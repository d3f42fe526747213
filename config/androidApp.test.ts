/*
 * Checks how addresses are tidied and which environments stop a build, with isRelease true
 * throughout.
 */
import { expect, test } from 'vitest'
import { androidAppSettings } from './androidApp.ts'

const addresses = {
  TAVIK_API_ORIGIN: 'https://api.example/',
  TAVIK_WEB_ORIGIN: ' https://web.example ',
  TAVIK_STATIC_HOST: 'https://static.example//',
}

test('addresses end without a slash, however they were given', () => {
  expect(androidAppSettings(addresses, true)).toMatchObject({
    apiOrigin: 'https://api.example',
    publicWebOrigin: 'https://web.example',
    staticHost: 'https://static.example',
    assetOriginOverride: '',
  })
})

test('a build without its addresses stops and names them', () => {
  expect(() => androidAppSettings({ ...addresses, TAVIK_WEB_ORIGIN: ' ' }, true)).toThrow(
    /: TAVIK_WEB_ORIGIN$/,
  )
  // Neither value is blank, so both get past the first check and fail on the scheme. The closing $
  // makes sure no other name is listed.
  expect(() =>
    androidAppSettings({ ...addresses, TAVIK_WEB_ORIGIN: 'web.example', TAVIK_ASSET_ORIGIN: '//a' }, true),
  ).toThrow(/: TAVIK_WEB_ORIGIN, TAVIK_ASSET_ORIGIN$/)
  // The channel is read for releases only: with false, "beta" would go unnoticed.
  expect(() => androidAppSettings({ ...addresses, TAVIK_CHANNEL: 'beta' }, true)).toThrow('not "beta"')
})
