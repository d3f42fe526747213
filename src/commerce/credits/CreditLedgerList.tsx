/*
 * Shows one credit ledger as an endless list. The query for the given line yields pages, `mapRow`
 * turns their entries into display rows, and `endlessList` turns the query into a footer state and
 * the handlers for loading more. Scrolling to the end asks for the next page, and after a failure
 * a button does.
 */
import type { CreditLedgerEntries, CreditLedgerLine } from '@/api/commerce/parseCredits.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { useCreditsLedger } from '@/state/hooks/creditHooks.ts'
import { endlessList } from '@/state/hooks/endlessList.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { CreditLedgerRow } from './creditLedgerRows.ts'

/**
 * `Line` ties the ledger's name to its entry type, so a mapper written for another ledger's
 * entries doesn't compile unless the types fit.
 */
interface CreditLedgerListProps<Line extends CreditLedgerLine> {
  title: string
  line: Line
  footer: string
  emptyText: string
  /**
   * The `id` of the returned row becomes its React key in one list across the loaded pages, so it
   * must be unique beyond a single page.
   */
  mapRow: (entry: CreditLedgerEntries[Line]) => CreditLedgerRow
}

/** The page of one ledger, which loads further entries as it is read. */
export function CreditLedgerList<Line extends CreditLedgerLine>({
  title,
  line,
  footer,
  emptyText,
  mapRow,
}: CreditLedgerListProps<Line>) {
  useInviteShareMessage()
  const ledger = useCreditsLedger(line)
  // Undefined until there is data, which is different from an empty array: the empty text appears
  // only for a ledger that loaded without entries, not during the first load.
  const rows = ledger.data?.pages.flatMap(page => page.items.map(mapRow))
  const { footer: footerState, loadMore, handleEnd } = endlessList(ledger)

  return (
    <PageShell
      header={<SecondaryPageHeader title={title} onBack={backOrHome} />}
      bodyClassName="px-20 pb-32"
      onBodyScrollToLower={handleEnd}
    >
      <LoadState of={[ledger]} loadingText="加载中…" />
      {rows?.length === 0 && <p className="pt-96 text-center font-body text-14 text-ink-soft">{emptyText}</p>}
      {rows?.map(row => (
        <LedgerRow key={row.id} row={row} />
      ))}
      {footerState === 'loading' && <p className={NOTE_CLASS}>加载中…</p>}
      {footerState === 'failed' && (
        <button type="button" className={`${NOTE_CLASS} w-full`} onClick={loadMore}>
          没能加载出来，<span className="text-cinnabar">重试</span>
        </button>
      )}
      {rows && rows.length > 0 && <p className={NOTE_CLASS}>{footer}</p>}
    </PageShell>
  )
}

const NOTE_CLASS = 'py-14 text-center font-body text-12 text-ink-soft'

/**
 * `amountTone` is the bare name of a CSS variable, without the dashes. The notes after the rows
 * are `p` and `button` elements, so the last row is still the last `div` among them and gets no
 * border.
 */
const LedgerRow = ({ row }: { row: CreditLedgerRow }) => (
  <div
    className="flex items-center justify-between gap-16 border-hair-soft py-14 not-last-of-type:border-b"
    {...testIdProps('credits.ledger.row')}
  >
    <div className="min-w-0">
      <div className="font-body text-15 text-ink">{row.typeLabel}</div>
      <div className="mt-2 font-ui text-12 text-ink-soft tabular-nums">{row.metaText}</div>
    </div>
    <div className="shrink-0 font-ui text-16 tabular-nums" style={{ color: `var(--${row.amountTone})` }}>
      {row.amountText}
    </div>
  </div>
)
