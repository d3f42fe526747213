/*
 * Checks which address an account's picture gets, and when the API's origin is put before it.
 */
import { expect, test } from 'vitest'
import { resolveIdentityAvatarUrl, resolveRelativeMediaUrl } from './identityAvatarUrl.ts'

// A blank `avatarUrl` gives way to the reference, but a filled one that can't be shown doesn't.
test.each([
  {
    name: 'an address from the root',
    identity: { avatarUrl: ' /files/a.png ' },
    url: 'https://api.test/files/a.png',
  },
  {
    name: 'a full address',
    identity: { avatarUrl: 'https://cdn.test/a.png' },
    url: 'https://cdn.test/a.png',
  },
  {
    name: 'a bare name hides the reference',
    identity: { avatarUrl: 'a.png', avatarRef: 'https://cdn.test/b.png' },
    url: undefined,
  },
  { name: 'the reference', identity: { avatarUrl: ' ', avatarRef: '/b.png' }, url: 'https://api.test/b.png' },
  { name: 'a file of the drive', identity: { avatarRef: 'DRIVE:abc' }, url: undefined },
  { name: 'nobody', identity: undefined, url: undefined },
])('$name', ({ identity, url }) => {
  // The base has a path here, to show that only its origin is used.
  expect(resolveIdentityAvatarUrl(identity, 'https://api.test/api/')).toBe(url)
})

test('an address is left alone where the API has no origin of its own', () => {
  // `/api` names no host, so there is no origin to add.
  expect(resolveRelativeMediaUrl('/a.png', '/api')).toBe('/a.png')
  // Two slashes already begin a host.
  expect(resolveRelativeMediaUrl('//cdn.test/a.png', 'https://api.test')).toBe('//cdn.test/a.png')
})
