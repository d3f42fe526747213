/*
 * Shows the subscription side of the credit ledger: CreditLedgerList gets the texts and the line
 * to list, and subscriptionLogRow turns each entry into a row.
 */
import { withSignedIn } from '@/navigation/withSignedIn.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { CreditLedgerList } from './CreditLedgerList.tsx'
import { SUBSCRIPTION_LOG_FOOTER, subscriptionLogRow } from './creditLedgerRows.ts'

const SubscriptionLogPage = () => (
  <CreditLedgerList
    title="订阅记录"
    line="subscription"
    footer={SUBSCRIPTION_LOG_FOOTER}
    emptyText="暂无订阅记录"
    mapRow={subscriptionLogRow}
  />
)

export default wrapPage(withSignedIn(SubscriptionLogPage))
