/*
 * Draws the strip that tells of a newer app, with a button to put it away. It keeps no state: its
 * parent decides whether it shows and what a tap does. The outer layer spans the top of the screen
 * and lets touches through, and the card inside takes them again for itself. The status role lets
 * a screen reader announce the message without moving the focus.
 */
import { riseInClass } from '@/ui/classRecipes.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { NativeUpdateLogo } from './NativeUpdateLogo.tsx'

interface NativeUpdateBannerProps {
  /**
   * Left out when the notice has no address to open; the message is then plain text in place of a
   * button.
   */
  onUpgrade?: () => void
  onDismiss: () => void
}

/** Lies over the page's header; beside the card, the page takes the touches. */
export const NativeUpdateBanner = ({ onUpgrade, onDismiss }: NativeUpdateBannerProps) => (
  <div className="pointer-events-none fixed inset-x-0 top-0 z-180 px-12 pt-[calc(env(safe-area-inset-top,0px)+8px)]">
    <div
      {...testIdProps('native-update.banner')}
      role="status"
      className={`pointer-events-auto mx-auto flex max-w-480 items-center gap-10 rounded-card border border-hair bg-paper-card pl-14 shadow-sheet [--tv-rise-y:-1rem] ${riseInClass()}`}
    >
      <NativeUpdateLogo className="size-28" />
      {onUpgrade ? (
        <button
          {...testIdProps('native-update.upgrade')}
          type="button"
          className="min-h-touch-target min-w-0 flex-1 text-left font-body text-14 text-ink"
          onClick={onUpgrade}
        >
          检测到新版本，点击前往更新
        </button>
      ) : (
        <span className="min-w-0 flex-1 font-body text-14 text-ink">检测到新版本</span>
      )}
      <button
        {...testIdProps('native-update.dismiss')}
        type="button"
        aria-label="关闭"
        className="flex size-touch-target shrink-0 items-center justify-center"
        onClick={onDismiss}
      >
        <Icon name="close" color="ink-faint" size={16} strokeWidth={2} />
      </button>
    </div>
  </div>
)
