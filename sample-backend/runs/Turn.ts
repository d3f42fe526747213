import type { Account } from '../core/Account.ts'
import type { Run } from './Run.ts'

/** What a script knows of the message that it answers. */
export interface Turn {
  account: Account
  run: Run
  text: string
  mid: string
  metadata: Record<string, unknown>
  isDebug: boolean
}

export type Script = (turn: Turn) => Promise<void> | void
