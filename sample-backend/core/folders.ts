import { fileURLToPath } from 'node:url'

/** Tests that draw pages take `new URL('../assets', …)` for an address of the web server: the path comes from outside. */
const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export const ASSETS = folder('../assets')
export const PACKAGES = folder('../../node_modules')
