import { useState } from 'react'
import { AboutCreditsSheet } from '@/commerce/credits/AboutCreditsSheet.tsx'
import { QuotaCard } from '@/commerce/credits/QuotaCard.tsx'
import { Button } from '@/ui/Button.tsx'
import { Example } from '../Example.tsx'

const nothing = () => {}
const actions = { onPrimary: nothing, onSecondary: nothing }
const cards = {
  ...actions,
  title: '解象卡不足',
  subline: 'Plus 19.9 元/月起，每月赠解象卡',
  primaryLabel: '开通会员 · 解锁',
  secondaryLabel: '直接购买 9.90 元/次',
  busyLabel: '正在进行支付…',
}

/** What is shown when cards or credits are used up. */
export function Quotas() {
  const [isOpen, setOpen] = useState(false)
  const open = () => setOpen(true)
  return (
    <div className="flex flex-col gap-28">
      <Example label="no card">
        <QuotaCard {...cards} testIdPrefix="card" />
      </Example>
      <Example label="a purchase starts">
        <QuotaCard {...cards} primaryDisabled busySlot="secondary" testIdPrefix="busy" />
      </Example>
      <Example label="no credits">
        <QuotaCard
          {...actions}
          title="积分不够了"
          subline="什么是积分？"
          onSubline={open}
          primaryLabel="开通会员"
          primaryBadge="首月 9 元"
          secondaryLabel="购买积分"
          secondaryAsButton
          testIdPrefix="credits"
        />
      </Example>
      <Button variant="secondary" onClick={open} data-testid="about-credits">
        关于积分
      </Button>
      <AboutCreditsSheet open={isOpen} onClose={() => setOpen(false)} />
    </div>
  )
}
