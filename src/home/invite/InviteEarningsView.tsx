/*
 * Shows what the user's invitations have earned. One query loads the whole list up front, and the
 * view then picks between loading text, a failure with retry, an invitation to start, and the list
 * itself. Paging on the screen merely uncovers rows that are already in memory; it sends no
 * requests. The link to the rules stands below each outcome except the loading text.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { pageStack } from '@/pagestack/pageStack.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { formatThousands } from '@/shared/money.ts'
import { INVITE_PAGE_PATH } from '@/shared/pagePaths.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { Button } from '@/ui/Button.tsx'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { InviteForwardLink } from './InviteForwardLink.tsx'
import { loadAllReferralEarnings } from './loadReferralEarnings.ts'

/**
 * Both the number of rows shown at first and the number that a tap adds.
 */
const EARNINGS_VISIBLE_STEP = 5

/**
 * Taken from the loader's return value, since its interface isn't exported. A change there reaches
 * this view through the type checker.
 */
type Earnings = Awaited<ReturnType<typeof loadAllReferralEarnings>>

export function InviteEarningsView() {
  const {
    data: earnings,
    isError,
    refetch,
  } = useQuery({
    queryKey: queryKeys.referralEarnings(),
    // The arrow function matters: passed directly, the loader would receive the query's context
    // object as its `client` parameter.
    queryFn: () => loadAllReferralEarnings(),
  })
  // Past this point there is data, an error, or both. When a later refetch fails, the earlier data
  // is still there and wins over the error, because the failure view asks for missing earnings.
  if (!earnings && !isError)
    return <p className="pt-96 text-center font-body text-14 text-ink-soft">加载中…</p>
  return (
    <>
      {!earnings && <EarningsFailure onRetry={() => void refetch()} />}
      {earnings && (isEmpty(earnings) ? <NoEarnings /> : <EarningsList earnings={earnings} />)}
      <div className="mt-32 flex justify-center">
        <InviteForwardLink screen="rules" />
      </div>
    </>
  )
}

/**
 * Both must be zero. With 3 friends invited and no rows yet, the list is shown with its total and
 * the count, rather than a claim that nobody was invited.
 */
const isEmpty = ({ items, invitedCount }: Earnings) => items.length === 0 && invitedCount === 0

const EarningsFailure = ({ onRetry }: { onRetry: () => void }) => (
  <div className="flex flex-col items-center gap-16 pt-96 font-body text-14 text-ink-soft">
    <p {...testIdProps('chat.invite.earnings.error')}>收益加载失败</p>
    <Button variant="secondary" onClick={onRetry} {...testIdProps('chat.invite.earnings.retry')}>
      点此重试
    </Button>
  </div>
)

const NoEarnings = () => (
  <div className="flex flex-col items-center pt-72 text-center font-body">
    <div
      className="flex size-72 items-center justify-center rounded-full border border-ochre-35 border-dashed"
      {...testIdProps('chat.invite.earnings.empty')}
    >
      <Icon name="plus" color="ochre" size={24} strokeWidth={1.4} />
    </div>
    <h2 className="mt-20 text-17 text-ink leading-[1.5]">还没有邀请好友</h2>
    <p className="mt-8 text-13 text-ink-faint leading-[1.8]">
      邀请好友注册,好友消费后
      <br />
      你就能获得邀请好友奖励
    </p>
    <Button
      variant="primary"
      className="mt-28 w-200"
      onClick={goInvite}
      {...testIdProps('chat.invite.earnings.go')}
    >
      去邀请好友
    </Button>
  </div>
)

/**
 * Avoids stacking a second invite page when this one was opened from another. As the first page on
 * the stack there is nothing to go back to, so the invite page is pushed; without a `screen` in
 * its query it opens on the entry screen.
 */
function goInvite() {
  if (pageStack.pages().length > 1) routeNavigator.back()
  else routeNavigator.push(INVITE_PAGE_PATH)
}

function EarningsList({ earnings: { totalCredits, invitedCount, items } }: { earnings: Earnings }) {
  // With 12 rows the count goes 5, 10, 15. `slice` tolerates the overshoot, and 15 >= 12 swaps the
  // button for the closing note. An empty list shows that note at once. The count lives in this
  // component and starts again at 5 when it is mounted anew.
  const [visibleCount, setVisibleCount] = useState(EARNINGS_VISIBLE_STEP)
  return (
    <>
      <p className="pt-24 text-center font-body text-14 text-ink-soft">
        <span
          className="mr-6 font-light font-ui text-44 text-ink tabular-nums leading-[1.2]"
          {...testIdProps('chat.invite.earnings.total')}
        >
          {formatThousands(totalCredits)}
        </span>
        积分
      </p>
      <p className="mt-8 text-center font-body text-13 text-ink-faint">已成功邀请 {invitedCount} 位好友</p>
      <section className="mt-28 border-hair-soft border-t pt-20 font-body">
        <h2 className="mb-6 text-15 text-ink">收益明细</h2>
        {items.slice(0, visibleCount).map(({ date, credits }, index) => (
          <p
            // biome-ignore lint/suspicious/noArrayIndexKey: a day may bring the same twice, and the list only grows
            key={index}
            className="flex items-baseline justify-between border-hair-soft border-b py-14 text-14 text-ink-soft tabular-nums"
            {...testIdProps('chat.invite.earnings.row')}
          >
            <span className="font-ui text-13">{date}</span>
            <span>
              <span className="font-ui text-16 text-ink">+{formatThousands(credits)}</span> 积分
            </span>
          </p>
        ))}
        <div className="flex justify-center pt-18 text-12 text-ink-faint">
          {visibleCount >= items.length ? (
            <span {...testIdProps('chat.invite.earnings.no-more')}>没有更多了</span>
          ) : (
            <button
              type="button"
              className="tap-area relative text-ochre-d"
              onClick={() => setVisibleCount(visibleCount + EARNINGS_VISIBLE_STEP)}
              {...testIdProps('chat.invite.earnings.more')}
            >
              加载更多
            </button>
          )}
        </div>
      </section>
    </>
  )
}
