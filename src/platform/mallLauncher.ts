/*
 * Opens a product's store page through `linkOpener`, going by `h5Url` alone: if that is missing or
 * empty, `canLaunch` is false and `launch` resolves without opening anything.
 */
import { linkOpener } from './linkOpener.ts'

export interface MallTarget {
  /** The product's page in the outside store. */
  h5Url?: string
  storeAppId?: string
  storeProductId?: string
}

export interface MallLauncher {
  canLaunch(target: MallTarget): boolean
  launch(target: MallTarget): Promise<void>
}

export const mallLauncher: MallLauncher = {
  canLaunch: ({ h5Url }) => Boolean(h5Url),
  async launch({ h5Url }) {
    if (h5Url) await linkOpener.open(h5Url)
  },
}
