/*
 * Shows the signed-in user the gifts they have sent, as a list that can be narrowed by tabs. The
 * query result becomes display rows in the page component, and the list component filters those
 * rows and finds out which gifts still have a claim token. Each row then goes to its card together
 * with that answer. Loading and failure are left to the load state, so the list mounts once there
 * is at least one row.
 */
import { useState } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { useShareMessage } from '@/pagestack/shareMessage.ts'
import { GIFT_SENT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { UnderlineTabs } from '@/ui/frame/UnderlineTabs.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useGiftClaimTokens, useSentGifts } from './giftHooks.ts'
import { plainShareMessage } from './giftShare.ts'
import { SentGiftCard } from './SentGiftCard.tsx'
import {
  filterSentGifts,
  GIFT_SENT_TABS,
  type GiftSentTab,
  type SentGiftRow,
  sentGiftCountText,
  sentGiftRows,
} from './sentGiftRows.ts'

export function GiftSentPage() {
  useShareMessage(plainShareMessage)
  const gifts = useSentGifts()
  // Rows are built against the moment the data was loaded, not the moment of rendering. They stay
  // undefined until there is data, which keeps both the empty text and the list away while
  // loading.
  const rows = gifts.data && sentGiftRows(gifts.data.items, gifts.dataUpdatedAt)

  return (
    <PageShell
      header={<SecondaryPageHeader title="赠送记录" onBack={backOrHome} />}
      bodyClassName="px-20 pb-32"
    >
      <LoadState of={[gifts]} loadingText="加载中…" failureText={'暂时看不到送出记录\n稍后再试'} />
      {rows?.length === 0 && <p className={EMPTY_CLASS}>还没有送出过报告卡</p>}
      {rows && rows.length > 0 && <SentGifts rows={rows} />}
    </PageShell>
  )
}

const EMPTY_CLASS = 'py-80 text-center font-body text-14 text-ink-soft'

function SentGifts({ rows }: { rows: readonly SentGiftRow[] }) {
  // Lives here and not in the page, so the tab falls back to "all" if the list empties and is
  // mounted again.
  const [tab, setTab] = useState<GiftSentTab>('all')
  // Asked for all rows, not just the shown ones, so switching tabs doesn't change the set of
  // queries. The hook takes the first ten ids: with twelve such rows, the last two keep a disabled
  // button.
  const resendable = useGiftClaimTokens(rows.flatMap(row => (row.resendVisible ? row.giftId : [])))
  const shown = filterSentGifts(rows, tab)

  return (
    <>
      <UnderlineTabs options={GIFT_SENT_TABS} value={tab} onChange={setTab} tid="gift.sent-tab" />
      <p className="pt-14 font-ui text-12 text-ink-soft tabular-nums" {...testIdProps('gift.sent-count')}>
        {sentGiftCountText(shown)}
      </p>
      {shown.length === 0 ? (
        <p className={EMPTY_CLASS} {...testIdProps('gift.sent-empty-tab')}>
          这个分类下还没有记录
        </p>
      ) : (
        <>
          <div className="mt-14 flex flex-col gap-14">
            {shown.map(row => (
              <SentGiftCard key={row.giftId} row={row} canResend={resendable.has(row.giftId)} />
            ))}
          </div>
          <p className="mt-24 text-center font-body text-12 text-ink-soft">点任意一条查看领取详情</p>
        </>
      )}
    </>
  )
}

export default wrapPage(withLoginRequired(GiftSentPage, GIFT_SENT_PAGE_PATH))
