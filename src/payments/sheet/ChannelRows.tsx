/*
 * Lists how the offer can be paid, below the offer in the same card. The raw server list and the
 * fingerprint of the page's choice go through resolvePaymentMethodSelection. If that yields no
 * list, a single plain row shows the payload's channel; otherwise each method becomes a radio row.
 * The choice isn't stored here: a press reports the method, and the page has to pass the new
 * fingerprint back for the mark to move.
 */
import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import type { PaymentMethodOption } from '@/shared/payments/paymentMethods.ts'
import { classNames } from '@/ui/classNames.ts'
import { IconImage } from '@/ui/icons/IconImage.tsx'
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CASHIER_TEXTS } from './cashierTexts.ts'
import { resolvePaymentMethodSelection } from './resolvePaymentMethodSelection.ts'

/**
 * Shared with the offer row of CashierMethod, so that offer and channels keep the same height and
 * spacing.
 */
export const CASHIER_ROW_CLASS = 'flex min-h-54 items-center gap-10 py-8'

export interface ChannelRowsProps {
  /** Of the chosen payment method. */
  payload: PaymentPresentation
  /** As the server sent them. */
  paymentMethods?: unknown
  /**
   * Names the chosen method by its fingerprint. It may be left out: with methods a and b and no
   * fingerprint, the test expects a to be checked.
   */
  selectedPreviewFingerprint?: string
  onSelectPaymentMethod?(method: PaymentMethodOption): void
}

/** How the offer is paid. Only where the server lists several ways is there a choice. */
export function ChannelRows({
  payload,
  paymentMethods,
  selectedPreviewFingerprint,
  onSelectPaymentMethod,
}: ChannelRowsProps) {
  // The list is typed unknown because it comes straight from the server, so the rows below read
  // the resolved selection and not the prop.
  const selection = resolvePaymentMethodSelection({
    previewFingerprint: '',
    presentation: payload,
    paymentMethods,
    selectedPreviewFingerprint,
  })
  // No list means no choice, so this row is a div and can't be pressed.
  if (!selection.paymentMethods) {
    return (
      <div
        className={`${CASHIER_ROW_CLASS} border-hair-soft border-t`}
        {...testIdProps('payment-sheet.channel')}
      >
        <ChannelIcon tone={payload.channelTone} glyph={payload.channelGlyph} />
        <span className="flex-1 font-body text-15 text-ink">{payload.channelText}</span>
        <span className="text-13 text-ink-soft">{CASHIER_TEXTS.channelLabel}</span>
      </div>
    )
  }
  // The fingerprint is the row's key, its test id and the value compared for the mark, so two
  // methods must not share one.
  return selection.paymentMethods.map(method => {
    const { previewFingerprint, presentation } = method
    // Compared with the resolved fingerprint, not the prop, so a row can be checked before the
    // page has chosen any.
    const isSelected = previewFingerprint === selection.selectedPreviewFingerprint
    return (
      <button
        key={previewFingerprint}
        type="button"
        role="radio"
        aria-checked={isSelected}
        className={`${CASHIER_ROW_CLASS} w-full border-hair-soft border-t text-left`}
        onClick={() => onSelectPaymentMethod?.(method)}
        {...testIdProps(`payment-sheet.channel-option.${previewFingerprint}`)}
      >
        <ChannelIcon tone={presentation.channelTone} glyph={presentation.channelGlyph} />
        <span className="flex-1 font-body text-15 text-ink">{presentation.channelText}</span>
        <span
          className={classNames(
            'size-18 rounded-full border',
            isSelected ? 'border-5 border-cinnabar' : 'border-ink-ghost',
          )}
        />
      </button>
    )
  })
}

/** A green speech bubble with a tick in it. */
const WECHAT_PAY_SVG =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 86.312 76.153"><path fill="#09BB07" fill-rule="evenodd" d="M43.156 0C19.32 0 0 15.3 0 34.2c0 10.7 6.2 20.2 15.8 26.5l-2.6 12.2c-.4 1.8 1.4 3.2 3 2.3l14.2-8.1c4 .8 8.3 1.3 12.756 1.3 23.836 0 43.156-15.3 43.156-34.2S66.992 0 43.156 0ZM23.4 31.6l3.3-2.8 9 6.8L62.6 17.4l2.6 2.9-27.4 27c-1.3 1.3-3.4 1.1-4.5-.3Z"/></svg>'

const wechatPayIcon = svgDataUri(WECHAT_PAY_SVG)

interface ChannelIconProps {
  tone: PaymentPresentation['channelTone']
  glyph: string
}

/**
 * This const stands after its use in ChannelRows. That works because ChannelRows reads it only
 * when rendering, once the module has run.
 */
const ChannelIcon = ({ tone, glyph }: ChannelIconProps) =>
  tone === 'wechat' ? (
    <IconImage source={wechatPayIcon} size={24} />
  ) : (
    <span className="flex size-24 shrink-0 items-center justify-center rounded-6 bg-cinnabar font-bold text-13 text-white">
      {glyph}
    </span>
  )
