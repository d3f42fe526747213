/*
 * Renders one card for the states in which the handoff has nothing to pay, picking title and text
 * by kind. Callers may put their own message in place of the text and add a main action. A way
 * home is offered in each state but loading, where the user is expected to wait.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { LANDING_PAGE_PATH } from '@/shared/pagePaths.ts'
import { Button } from '@/ui/Button.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { Phrases } from '@/ui/Phrases.tsx'

/**
 * Shared with HandoffCashier, which leaves its success view the same way.
 */
export const goHome = () => routeNavigator.replace(LANDING_PAGE_PATH)

/**
 * Title and text by kind. The keys also make up the type of kind and the end of the test id, so
 * renaming one changes both.
 */
const NOTICES = {
  missing_token: ['支付入口已失效', '请回到塔维重新发起支付'],
  loading: ['正在读取订单', '正在核对商品与当前价格，请稍候…'],
  expired: ['本次支付已超时', '请回到塔维重新发起'],
  unavailable: ['暂时无法继续支付', '请回到塔维重新发起'],
  failed: ['暂时无法继续支付', ''],
} as const

interface HandoffNoticeProps {
  kind: keyof typeof NOTICES
  /** In place of the usual text. */
  message?: string
  /** What the user can do besides leaving. */
  action?: { label: string; onTap(): void }
}

/** Why there is nothing to pay, or not yet. */
export function HandoffNotice({ kind, message, action }: HandoffNoticeProps) {
  const [title, text] = NOTICES[kind]
  return (
    <PaperCard
      className="mt-48 flex flex-col items-center gap-10 py-28 text-center font-body"
      data-testid={`payment-handoff.state.${kind}`}
    >
      <h2 className="text-18 text-ink">{title}</h2>
      <p className="text-balance text-14 text-ink-soft leading-[1.7]">
        <Phrases>{message || text}</Phrases>
      </p>
      {action && (
        <Button variant="primary" className="mt-10 w-full" onClick={action.onTap}>
          {action.label}
        </Button>
      )}
      {kind !== 'loading' && (
        <Button variant="secondary" className={action ? 'w-full' : 'mt-10 w-full'} onClick={goHome}>
          返回首页
        </Button>
      )}
    </PaperCard>
  )
}
