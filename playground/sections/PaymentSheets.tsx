import { useState } from 'react'
import { type CashierStage, reduceCashierStage, stallCashierStage } from '@/payments/sheet/cashierStage.ts'
import { OFFER_EMBLEM_COLORS } from '@/payments/sheet/OfferEmblem.tsx'
import { PaymentSheet } from '@/payments/sheet/PaymentSheet.tsx'
import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import { Button } from '@/ui/Button.tsx'
import { Example } from '../Example.tsx'

const WECHAT: PaymentPresentation = {
  currencySymbol: '¥',
  amountText: '19.90',
  channelText: '微信支付',
  channelGlyph: '微',
  channelTone: 'wechat',
  waitingText: '正在拉起微信支付…',
}
const ONLINE: PaymentPresentation = {
  ...WECHAT,
  channelText: '在线支付',
  channelGlyph: '付',
  channelTone: 'neutral',
}
const METHODS = [
  { previewFingerprint: 'wechat', presentation: WECHAT },
  { previewFingerprint: 'online', presentation: ONLINE },
]

const STAGES: CashierStage[] = ['method', 'waiting', 'confirming', 'success', 'fail', 'cancelled', 'manual']
const VARIANTS = ['one card', 'a quantity', 'two ways to pay', 'renews itself', 'blocked'] as const

/** The payment sheet at every stage, and what can stand in it before the user pays. */
export function PaymentSheets() {
  const [stage, setStage] = useState<CashierStage | null>(null)
  const [variant, setVariant] = useState<(typeof VARIANTS)[number]>('one card')
  const [quantity, setQuantity] = useState(1)
  const [method, setMethod] = useState('wechat')
  const close = () => setStage(null)
  const open = (next: CashierStage, look: typeof variant = 'one card') => {
    setVariant(look)
    setStage(next)
  }

  return (
    <div className="flex flex-col gap-24">
      <Example label="stages: a running payment can’t be closed, and moves on by itself after 20 and 10 s">
        <div className="flex flex-wrap gap-10">
          {STAGES.map(one => (
            <Button key={one} variant="secondary" onClick={() => open(one)} data-testid={`sheet.${one}`}>
              {one}
            </Button>
          ))}
        </div>
      </Example>
      <Example label="before the payment">
        <div className="flex flex-wrap gap-10">
          {VARIANTS.map((one, index) => (
            <Button
              key={one}
              variant="secondary"
              onClick={() => open('method', one)}
              data-testid={`sheet.variant.${index}`}
            >
              {one}
            </Button>
          ))}
        </div>
      </Example>

      {stage && (
        <PaymentSheet
          stage={stage}
          payload={
            variant === 'a quantity' ? { ...WECHAT, amountText: (19.9 * quantity).toFixed(2) } : WECHAT
          }
          offer={{
            name: variant === 'renews itself' ? 'Plus 会员' : '合盘卡',
            sub: variant === 'renews itself' ? '1 个月' : '支付后自动解锁',
            emblem: variant === 'renews itself' ? '贤' : '合',
            emblemColor: OFFER_EMBLEM_COLORS[variant === 'renews itself' ? 'subscription' : 'reportCard'],
          }}
          success={{
            note: '报告解锁中',
            desc: '到账后本篇报告自动解锁，无需再次操作。',
            actions: [{ label: '回到报告', primary: true, onPress: close }],
          }}
          quantity={variant === 'a quantity' ? { value: quantity, onChange: setQuantity } : undefined}
          paymentMethods={variant === 'two ways to pay' ? METHODS : undefined}
          selectedPreviewFingerprint={variant === 'two ways to pay' ? method : undefined}
          onSelectPaymentMethod={({ previewFingerprint }) => setMethod(previewFingerprint)}
          renewNote={
            variant === 'renews itself'
              ? '开通后将按周期自动续费，可随时在「订阅管理」关闭。条款版本 2026-01'
              : undefined
          }
          payDisabledReason={
            variant === 'blocked'
              ? '本期已有待生效换挡:2026年4月1日 起转为 Basic,生效后可再换挡。'
              : undefined
          }
          notice={
            variant === 'blocked'
              ? { message: '支付认证已失效，请重新认证', actionLabel: '重新认证', onAction: close }
              : undefined
          }
          onPay={() => setStage('waiting')}
          onRetry={() => setStage(reduceCashierStage(stage, { type: 'retry' }))}
          onStalled={() => setStage(stallCashierStage(stage))}
          onClose={close}
        />
      )}
    </div>
  )
}
