import { fileURLToPath } from 'node:url'

/** A function: where tests draw pages, a path that is written out becomes an address of the web server. */
const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export const ASSETS = folder('../assets')
export const PACKAGES = folder('../../node_modules')
