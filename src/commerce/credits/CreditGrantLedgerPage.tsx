/*
 * Binds the shared ledger list to the 'grant' line with its row mapper and texts, and exports it
 * as a page for signed-in users.
 */
import { withSignedIn } from '@/navigation/withSignedIn.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { CreditLedgerList } from './CreditLedgerList.tsx'
import { GRANT_LEDGER_FOOTER, grantLedgerRow } from './creditLedgerRows.ts'

const CreditGrantLedgerPage = () => (
  <CreditLedgerList
    title="积分入账"
    line="grant"
    footer={GRANT_LEDGER_FOOTER}
    emptyText="暂无入账记录"
    mapRow={grantLedgerRow}
  />
)

export default wrapPage(withSignedIn(CreditGrantLedgerPage))
