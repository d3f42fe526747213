/*
 * Shows the renewal caption with a small button that unfolds the one choice to cancel renewal.
 * Whether it is open is kept here and nowhere else; the cancelling itself is left to onStop.
 */
import { useState } from 'react'
import { testIdProps } from '@/ui/testIdProps.ts'

interface AutoRenewMenuProps {
  /** When the membership renews. */
  caption?: string
  onStop(): void
}

/** The way to stop the renewal stands right beside its date. */
export function AutoRenewMenu({ caption, onStop }: AutoRenewMenuProps) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <div className="mt-8 flex flex-col items-center font-body text-12 text-ink-soft leading-relaxed">
      <p>
        {caption}
        <button
          type="button"
          aria-label="更多订阅设置"
          aria-expanded={isOpen}
          className="tap-area relative ml-8 text-ink tracking-widest"
          onClick={() => setIsOpen(!isOpen)}
          {...testIdProps('subscription.auto-renew-menu')}
        >
          •••
        </button>
      </p>
      {isOpen && (
        <button
          type="button"
          className="mt-8 rounded-btn border border-hair px-16 py-8 text-13 text-ink"
          onClick={() => {
            // Closes the menu before handing over, so that it is folded again whatever the caller
            // does next, even if the user then keeps the renewal.
            setIsOpen(false)
            onStop()
          }}
        >
          取消自动续费
        </button>
      )}
    </div>
  )
}
