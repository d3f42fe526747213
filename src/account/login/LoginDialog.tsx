/*
 * Gives the login dialogs their common look: a layer over the page, a titled card in it and an
 * optional footer below the card. The caller owns `visible`, and a request to close only reaches
 * it through `onClose`.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { ModalLayer } from '@/ui/layers/ModalLayer.tsx'
import { ModalPanel } from '@/ui/layers/ModalPanel.tsx'
import { usePresence } from '@/ui/layers/usePresence.ts'

interface LoginDialogProps {
  visible: boolean
  title: string
  onClose: () => void
  testId: string
  blur: number
  /** Where the panel stands. */
  className: string
  children: ReactNode
  /** Stands under the card. */
  footer?: ReactNode
}

export function LoginDialog({ className, children, footer, testId, blur, ...dialog }: LoginDialogProps) {
  // `shown` decides whether the dialog is mounted, not `visible` itself, so it can stay while
  // `closing` is handed to the layer.
  const { shown, closing } = usePresence(dialog.visible)
  if (!shown) return null

  // The footer sits inside the panel but outside the card, which is why background and shadow
  // belong to the inner box.
  return (
    <ModalLayer
      testId={testId}
      blur={blur}
      closing={closing}
      onClose={dialog.onClose}
      className={classNames('flex flex-col items-center px-32', className)}
    >
      <ModalPanel {...dialog} className="max-w-320 overflow-visible! shadow-none!">
        <div className="rounded-modal bg-paper px-24 pt-28 pb-20 shadow-sheet">
          <h2 className="font-brush text-20 text-ink">{dialog.title}</h2>
          {children}
        </div>
        {footer}
      </ModalPanel>
    </ModalLayer>
  )
}
