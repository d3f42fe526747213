import { decodeLeniently } from '@/shared/decodeLeniently.ts'
import * as pagePaths from '@/shared/pagePaths.ts'

const MAX_LENGTH = 512
const IDENTIFIER = /^(?:\d+|[\w-]{12,}|rec[A-Za-z0-9]{8,})$/

/** Parts of our own page paths, some of which are as long as an id. */
const PAGE_NAMES = new Set(
  Object.values(pagePaths)
    .flatMap(paths => (typeof paths === 'string' ? paths : Object.values(paths)))
    .flatMap(path => path.split('/')),
)

/** The path of a page without anything that tells whose it is: no query, and ":id" for each id. */
export function telemetryRoute(route = '/'): string {
  const segments = pathOf(route)
    .split('/')
    .filter(Boolean)
    .map(segment => (isIdentifier(decodeLeniently(segment)) ? ':id' : segment))
  return `/${segments.join('/')}`.slice(0, MAX_LENGTH)
}

function isIdentifier(segment: string): boolean {
  return IDENTIFIER.test(segment) && !PAGE_NAMES.has(segment)
}

function pathOf(route: string): string {
  try {
    return new URL(route, 'https://app.invalid').pathname
  } catch {
    return route.replace(/[?#].*$/s, '')
  }
}
