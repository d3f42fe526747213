import { newClientId } from '@/shared/clientId.ts'
import type { Account } from '../core/Account.ts'
import { nowTime } from '../core/sampleTime.ts'
import type { Purchase } from './pricing.ts'

const PENDING_READS = 2

export interface Transaction {
  id: string
  purchase: Purchase
  status: 'pending' | 'succeeded' | 'failed' | 'closed'
  reads: number
  createdAt: string
}

/** 26 digits and capital letters, none of them I, L, O or U. */
export const createTransaction = (purchase: Purchase): Transaction => ({
  id: newClientId().toUpperCase(),
  purchase,
  status: 'pending',
  reads: 0,
  createdAt: nowTime(),
})

/** Each look moves a payment on: after two it is decided, and the goods arrive with it. */
export function lookAt(account: Account, transaction: Transaction) {
  transaction.reads += 1
  const wish = account.switches.value('payment') ?? 'succeeds'
  if (transaction.status !== 'pending' || transaction.reads <= PENDING_READS || wish === 'staysPending')
    return
  settle(account, transaction, wish === 'succeeds' ? 'succeeded' : wish === 'fails' ? 'failed' : 'closed')
}

export function settle(account: Account, transaction: Transaction, status: Transaction['status']) {
  const { purchase, createdAt, id } = transaction
  transaction.status = status
  account.wallet.orders.unshift({
    orderNo: id,
    type: 'payment',
    kind: purchase.productType,
    amountCents: String(purchase.payableCents),
    currency: 'CNY',
    status,
    settledAt: nowTime(),
    createdAt,
  })
  if (status === 'succeeded') purchase.deliver()
}
