import type { HttpBindings } from '@hono/node-server'
import type { Account } from './Account.ts'
import type { World } from './World.ts'

/** What every route finds in its context. `account` is there behind `requireSignIn`. */
export interface BackendEnv {
  Bindings: HttpBindings
  Variables: { world: World; account: Account }
}
