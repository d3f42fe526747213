/*
 * Shows the user's billing history as a column of cards. The query goes to LoadState for its
 * loading display, while its records pass through orderRow, which turns them into finished texts,
 * and on to OrderCard, which only lays these out. The cards keep the order in which the records
 * arrive.
 */
import type { BillingRecord } from '@/api/membershipEndpoints.ts'
import { useBillingHistory } from '@/state/hooks/membershipHooks.ts'
import { LoadState } from '@/ui/LoadState.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { Typography } from '@/ui/Typography.tsx'
import { orderRow } from './orderRow.ts'

export function OrderList() {
  const history = useBillingHistory()
  // Undefined as long as there is no data. Then neither the note about an empty list nor a card
  // appears, because the note needs a length of exactly 0.
  const records = history.data?.items

  return (
    <>
      <LoadState of={[history]} loadingText="加载中…" />
      {records?.length === 0 && (
        <p className="pt-96 text-center text-ink-faint">
          <Typography level="body-md">暂无订单记录</Typography>
        </p>
      )}
      <div className="flex flex-col gap-12">
        {records?.map((record, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a payment and its refund can share their number
          <OrderCard key={`${record.orderNo} ${record.type} ${index}`} record={record} />
        ))}
      </div>
    </>
  )
}

/**
 * Empty parts are filtered out before joining, so no separator is left dangling: a subscription
 * refund reads 会员订阅 · 退款, and a record without an order number shows its date alone.
 */
function OrderCard({ record }: { record: BillingRecord }) {
  const { kindLabel, typeLabel, amountText, dateText, orderNo, statusLabel } = orderRow(record)
  return (
    <PaperCard className="flex flex-col gap-6" data-testid="orders.card">
      <div className="flex justify-between gap-12 text-ink">
        <Typography level="body-lg" className="min-w-0 break-words">
          {[kindLabel, typeLabel].filter(Boolean).join(' · ')}
        </Typography>
        <Typography level="body-lg" className="shrink-0 tabular-nums">
          {amountText}
        </Typography>
      </div>
      <div className="flex justify-between gap-12">
        <Typography level="label-sm" className="min-w-0 break-words text-ink-ghost">
          {[dateText, orderNo && `单号 ${orderNo}`].filter(Boolean).join(' · ')}
        </Typography>
        <Typography level="label-sm" className="shrink-0 text-ink-faint">
          {statusLabel}
        </Typography>
      </div>
    </PaperCard>
  )
}
