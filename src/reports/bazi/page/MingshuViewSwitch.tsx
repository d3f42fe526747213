/*
 * Draws the switch between the lite and the pro view. It holds no state: a click reports the
 * wanted view through onChange, and the pressed look moves only when the parent passes that view
 * back.
 */
import type { SharedReportView } from '@/shared/shareTexts.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * Buttons stand in this order. The view names also go into the test ids, as in mingshu-view-lite.
 */
const VIEWS: readonly { view: SharedReportView; label: string }[] = [
  { view: 'lite', label: '精简版' },
  { view: 'pro', label: '专业版' },
]

interface MingshuViewSwitchProps {
  view: SharedReportView
  /**
   * Called for a click on the current view too, so it has to bear a repeated value.
   */
  onChange: (view: SharedReportView) => void
}

/** Stands beside the back button, over both views. */
export const MingshuViewSwitch = ({ view: current, onChange }: MingshuViewSwitchProps) => (
  <div className="-translate-x-1/2 fixed top-[calc(env(safe-area-inset-top,0px)+1rem)] left-1/2 z-50 flex rounded-full border border-hair bg-paper-card p-3 shadow-paper">
    {VIEWS.map(({ view, label }) => (
      <button
        key={view}
        type="button"
        aria-pressed={view === current}
        className={classNames(
          'tap-area relative rounded-full px-16 py-5 font-body text-13 leading-normal',
          view === current ? 'bg-btn-ink text-btn-ink-on' : 'text-ink-soft',
        )}
        onClick={() => onChange(view)}
        {...testIdProps(`mingshu-view-${view}`)}
      >
        {label}
      </button>
    ))}
  </div>
)
