import type { UpdateKey } from '../updates/UpdateKey.ts'
import { type Account, createAccount, type SeedName, seedOfPhone } from './Account.ts'
import { createCallLog } from './CallLog.ts'
import { createFileStore } from './FileStore.ts'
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
  const files = createFileStore()
  const surroundings = (phone: string) => ({ switches: switchesOf(phone), files })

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
    files,
    /** Wrong codes since the last right one, by phone number. */
    wrongCodes: new Map<string, number>(),
    /** Numbers that asked for a code with an invitation. */
    invitedPhones: new Set<string>(),
    /** Switches live outside the accounts, so that they also act before the first sign-in. */
    switchesOf,
    find: (phone: string) => accounts.get(phone),
    accounts: () => accounts.values(),
    /** The account of a number; the first call creates it from its seed. */
    open(phone: string) {
      let account = accounts.get(phone)
      if (!account) {
        account = createAccount(phone, seedOfPhone(phone), surroundings(phone))
        accounts.set(phone, account)
      }
      return account
    },
    reset(phone: string, seed: SeedName = seedOfPhone(phone)) {
      sessions.closeAll(phone)
      switchesOf(phone).clear()
      accounts.set(phone, createAccount(phone, seed, surroundings(phone)))
    },
    resetAll() {
      for (const phone of accounts.keys()) sessions.closeAll(phone)
      for (const one of [everyone, ...switches.values()]) one.clear()
      accounts.clear()
      log.clear()
    },
  }
}
