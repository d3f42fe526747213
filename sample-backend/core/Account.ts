import { createHash } from 'node:crypto'
import type { Gender, Subject } from '@/shared/Subject.ts'
import type { Transaction } from '../commerce/Transaction.ts'
import { emptyWallet, type Wallet } from '../commerce/Wallet.ts'
import { skillNameOf } from '../reports/reportAnswers.ts'
import type { StoredReport } from '../reports/StoredReport.ts'
import type { ChatState } from '../runs/ChatState.ts'
import { createChat } from '../samples/chat.ts'
import { createContacts, createSelf } from '../samples/people.ts'
import { seedReports } from '../samples/reports.ts'
import { furnishedWallet, signUpWallet } from '../samples/wallet.ts'
import type { FaceSession } from './FaceSession.ts'
import { createFileStore, type FileStore } from './FileStore.ts'
import type { Body } from './readBody.ts'
import type { Switches } from './Switches.ts'
import { daysAgo } from './sampleTime.ts'

/** furnished: everything worth looking at; new: before the onboarding; plain: past the guide, owning nothing. */
export type SeedName = 'furnished' | 'new' | 'plain'

export const isSeedName = (value: unknown): value is SeedName =>
  value === 'furnished' || value === 'new' || value === 'plain'

export interface Account {
  phone: string
  userId: string
  seed: SeedName
  switches: Switches
  /** True until the first sign-in is over. */
  isNewUser: boolean
  /** The last code was asked for with someone's invitation. */
  isInvited: boolean
  /** Since the last right one. */
  wrongCodes: number
  password: string | null
  inviteCode: string | null
  deletion: { executeAt: string } | null
  displayName: string
  avatar: { ref: string; url: string } | null
  gender: Gender | null
  guideCompletedAt: string | null
  trainingConsent: { granted: boolean; updatedAt: string | null }
  self: Subject | null
  contacts: Subject[]
  /** The latest first. */
  reports: StoredReport[]
  chat: ChatState
  files: FileStore
  /** When the home page first asked for the fortunes of a period. */
  fortunesAskedAt: Map<string, number>
  wallet: Wallet
  /** By how much everything has become dearer since the prices were made. */
  priceRiseCents: number
  /** Payments by id, each with the idempotency key that it was begun with. */
  transactions: Map<string, Transaction & { key: string }>
  /** Payments that go on in the mini-program. */
  handoffs: Map<string, { id: string; key?: string; intent: Body; transactionId?: string }>
  faceSessions: Map<string, FaceSession>
}

const NAMES: Partial<Record<SeedName, string>> = { furnished: '林见山', plain: '许清和' }

export const FURNISHED_PHONE = '13800000001'

export function seedOfPhone(phone: string): SeedName {
  if (phone === FURNISHED_PHONE) return 'furnished'
  return phone === '13800000003' ? 'plain' : 'new'
}

export function createAccount(phone: string, seed: SeedName, switches: Switches): Account {
  const isNew = seed === 'new'
  const files = createFileStore()
  const displayName = NAMES[seed] ?? `明途${phone.slice(-4)}`
  const self = isNew ? null : createSelf(displayName)
  const contacts = seed === 'furnished' ? createContacts() : []
  const key = createHash('sha256').update(phone).digest('hex').slice(0, 10)
  const userId = `user-${key}`
  const reports = seed === 'furnished' ? seedReports({ self, contacts }) : []
  return {
    phone,
    userId,
    seed,
    switches,
    isNewUser: isNew,
    isInvited: false,
    wrongCodes: 0,
    password: isNew ? null : 'tavik1234',
    inviteCode: seed === 'furnished' ? 'QIYAN8' : null,
    deletion: null,
    displayName,
    avatar: null,
    gender: isNew ? null : 'male',
    guideCompletedAt: isNew ? null : daysAgo(60, 20, 5),
    trainingConsent: isNew
      ? { granted: false, updatedAt: null }
      : { granted: true, updatedAt: daysAgo(60, 20, 1) },
    self,
    contacts,
    reports,
    chat: createChat({ userId, isFurnished: seed === 'furnished', reports, files }),
    files,
    fortunesAskedAt: new Map(),
    wallet: walletOf(seed, reports),
    priceRiseCents: 0,
    transactions: new Map(),
    handoffs: new Map(),
    faceSessions: new Map(),
  }
}

function walletOf(seed: SeedName, reports: readonly StoredReport[]): Wallet {
  if (seed === 'plain') return emptyWallet()
  if (seed === 'new') return signUpWallet(10_000)
  const usages = reports
    .filter(one => one.access === 'unlocked')
    .map(report => ({
      artifactId: report.artifactId,
      reportType: report.reportType,
      skillName: skillNameOf(report),
      unlockedAt: report.generatedAt,
      ledgerId: `use-${report.artifactId}`,
    }))
  return { ...furnishedWallet(), usages }
}
