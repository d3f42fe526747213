/*
 * Shows a centred dialog with a title, optional text or content, and one or two actions. `visible`
 * comes from the parent; `usePresence` keeps the dialog mounted through its exit, and
 * `useLastVisible` supplies the props to draw meanwhile. Confirming calls `onConfirm` and doesn't
 * close anything, so the parent has to turn `visible` off itself.
 */
import type { ReactNode } from 'react'
import { classNames } from '../classNames.ts'
import { Phrases } from '../Phrases.tsx'
import { ModalLayer } from './ModalLayer.tsx'
import { ModalPanel } from './ModalPanel.tsx'
import { useLastVisible } from './useLastVisible.ts'
import { usePresence } from './usePresence.ts'

interface ConfirmDialogProps {
  visible: boolean
  title: string
  message?: ReactNode
  children?: ReactNode
  cancelLabel?: string
  /** Without it the dialog has one action, which closes it. */
  confirmLabel?: string
  tone?: 'default' | 'danger'
  confirmDisabled?: boolean
  onConfirm?: () => void
  onClose?: () => void
}

export function ConfirmDialog(props: ConfirmDialogProps) {
  const { visible } = props
  const { shown, closing } = usePresence(visible)
  // All props are kept together, so a parent that clears its title or labels on closing doesn't
  // change the dialog while it sinks.
  const content = useLastVisible(visible, props)

  // Must stay below the hooks, which have to run in the same order on every render.
  if (!shown) return null
  const { title, message, children, onClose } = content
  // `visible` is the live value while the rest comes from `content`: the panel needs it to start
  // sinking and to give up the keyboard.
  return (
    <ModalLayer closing={closing} onClose={onClose} className="flex items-center justify-center px-[32px]">
      <ModalPanel
        visible={visible}
        title={title}
        onClose={onClose}
        className="tv-modal-panel max-w-[300px] rounded-modal bg-paper px-[24px] pt-[28px] pb-[20px]"
      >
        <div className="mb-[10px] font-brush text-ink text-xl">{title}</div>
        {message && (
          <div className="mb-[20px] text-balance font-body text-ink-faint text-sm leading-[1.7]">
            <Phrases>{message}</Phrases>
          </div>
        )}
        {children && <div className="mb-[20px]">{children}</div>}
        <DialogActions {...content} />
      </ModalPanel>
    </ModalLayer>
  )
}

const ACTION_CLASS =
  'tv-modal-action h-[46px] min-w-0 flex-1 cursor-pointer truncate rounded-btn px-[12px] font-body'

/**
 * The default of `cancelLabel` reads `confirmLabel`, which therefore has to be destructured first.
 * A lone button says 关闭, and one beside a confirm action 再想想.
 */
function DialogActions({
  confirmLabel,
  cancelLabel = confirmLabel === undefined ? '关闭' : '再想想',
  tone = 'default',
  confirmDisabled = false,
  onConfirm,
  onClose,
}: ConfirmDialogProps) {
  const confirmClass = classNames(
    ACTION_CLASS,
    'tv-modal-action-confirm',
    tone === 'danger' ? 'tv-button-danger' : 'tv-button-primary',
  )
  // Only undefined counts as no label; an empty string would still give two buttons. The single
  // button takes the confirm look and `tone`, but calls `onClose`, and neither `onConfirm` nor
  // `confirmDisabled` has a part in it.
  if (confirmLabel === undefined) {
    return (
      <div className="flex gap-[12px]">
        <button type="button" className={confirmClass} onClick={() => onClose?.()}>
          {cancelLabel}
        </button>
      </div>
    )
  }
  return (
    <div className="flex gap-[12px]">
      <button
        type="button"
        className={`${ACTION_CLASS} tv-modal-action-cancel border border-hair text-ink-soft`}
        onClick={() => onClose?.()}
      >
        {cancelLabel}
      </button>
      <button
        type="button"
        disabled={confirmDisabled}
        className={classNames(confirmClass, confirmDisabled && 'tv-button-disabled cursor-not-allowed')}
        onClick={() => onConfirm?.()}
      >
        {confirmLabel}
      </button>
    </div>
  )
}
