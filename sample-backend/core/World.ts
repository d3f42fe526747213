import type { UpdateKey } from '../updates/UpdateKey.ts'
import { type Account, createAccount, type SeedName, seedOfPhone } from './Account.ts'
import { createCallLog } from './CallLog.ts'
import type { StoredFile } from './FileStore.ts'
import { createSessions } from './Sessions.ts'
import { createSwitches, type Switches } from './Switches.ts'

export type World = ReturnType<typeof createWorld>

/** Everything one running backend remembers. */
export function createWorld(updateKey: UpdateKey) {
  const accounts = new Map<string, Account>()
  const everyone = createSwitches()
  const switches = new Map<string, Switches>()
  const sessions = createSessions()
  const log = createCallLog()

  /** Without a number, those that act for everyone. */
  function switchesOf(phone: string | null) {
    if (!phone) return everyone
    let found = switches.get(phone)
    if (!found) {
      found = createSwitches(everyone)
      switches.set(phone, found)
    }
    return found
  }

  return {
    sessions,
    log,
    updateKey,
    /** Switches live outside the accounts, so that they also act before the first sign-in. */
    switchesOf,
    accounts: () => accounts.values(),
    /** Whoever knows the id may have the file, as with the address of a storage service. */
    findFile(id: string): StoredFile | undefined {
      for (const { files } of accounts.values()) {
        const file = files.find(id)
        if (file) return file
      }
      return undefined
    },
    /** The account of a number; the first call creates it from its seed. */
    open(phone: string) {
      let account = accounts.get(phone)
      if (!account) {
        account = createAccount(phone, seedOfPhone(phone), switchesOf(phone))
        accounts.set(phone, account)
      }
      return account
    },
    reset(phone: string, seed: SeedName = seedOfPhone(phone)) {
      sessions.closeAll(phone)
      switchesOf(phone).clear()
      log.forget(phone)
      accounts.set(phone, createAccount(phone, seed, switchesOf(phone)))
    },
    resetAll() {
      for (const phone of accounts.keys()) sessions.closeAll(phone)
      for (const one of [everyone, ...switches.values()]) one.clear()
      accounts.clear()
      log.clear()
    },
  }
}
