/*
 * Draws a round button at the lower right that opens upwards into a download and a share action.
 * Whether it is open belongs to the parent: taps ask for a change through `onOpenChange`, and the
 * answer comes back as `isOpen`. The items and both toggle icons stay mounted while the menu is
 * closed, so that their styles can move in both directions. A tap on the scrim or between the
 * items closes it.
 */
import { type ReactNode, useState } from 'react'
import { prefersStillness } from '@/pagestack/prefersStillness.ts'
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import type { IconName } from '@/ui/icons/iconName.ts'
import { useOpenLayer } from '@/ui/layers/useModalKeys.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'
import { aboveBottom } from '../aboveBottom.ts'

interface ReportShareFabProps {
  canShare: boolean
  onShare: () => void
  /** Tells of its own failures. */
  onDownload: () => Promise<void>
  showDownload?: boolean
  bottomOffset?: number
  isOpen: boolean
  onOpenChange: (isOpen: boolean) => void
}

/** Opens upwards into what can be done with the report. */
export function ReportShareFab({
  canShare,
  onShare,
  onDownload,
  showDownload = true,
  bottomOffset = 96,
  isOpen,
  onOpenChange,
}: ReportShareFabProps) {
  const [isDownloading, setDownloading] = useState(false)
  const close = () => onOpenChange(false)
  // Held in state rather than in a ref, so that mounting the element causes a render in which
  // `useOpenLayer` gets to see it.
  const [menu, setMenu] = useState<HTMLElement | null>(null)
  useOpenLayer(isOpen ? menu : null, close)

  async function download() {
    // A tap during a running download does nothing and leaves the menu open, since `close` comes
    // after this check.
    if (isDownloading) return
    close()
    setDownloading(true)
    // Swallowing the rejection lets the next line run after a failure too; otherwise the item
    // would refuse every later tap.
    await onDownload().catch(() => {})
    setDownloading(false)
  }

  // Stands after the hooks, because React needs them to run in the same order on each render.
  if (!canShare && !showDownload) return null
  return (
    <>
      {isOpen && (
        <div
          role="none"
          className="fixed inset-0 z-40 bg-[rgba(20,18,15,0.08)]"
          onClick={close}
          {...testIdProps('report.fab.scrim')}
        />
      )}
      <div
        ref={setMenu}
        role="none"
        className={classNames(
          'fixed right-16 z-40 flex flex-col items-end gap-14',
          !isOpen && 'pointer-events-none',
        )}
        style={{ bottom: aboveBottom(bottomOffset) }}
        onClick={close}
        {...testIdProps('report.fab')}
      >
        <div
          className="absolute right-24 bottom-24 w-1 bg-[#cfa79c] transition-[height] duration-320"
          style={{ height: isOpen ? designPx(canShare && showDownload ? 112 : 56) : 0 }}
        />
        {showDownload && (
          <FabItem place={1} isOpen={isOpen} icon="download" tid="report.fab.download" onTap={download}>
            {isDownloading ? '正在生成…' : '下载 PDF'}
          </FabItem>
        )}
        {canShare && (
          <FabItem
            place={0}
            isOpen={isOpen}
            icon="send"
            tid="report.fab.share"
            onTap={() => {
              // `FabItem` keeps its click from the container, so the menu has to be closed here by
              // hand.
              close()
              onShare()
            }}
          >
            分享给好友
          </FabItem>
        )}
        <button
          type="button"
          aria-label={isOpen ? '收起' : '分享与下载'}
          aria-expanded={isOpen}
          className="pointer-events-auto relative size-48 rounded-full bg-cinnabar shadow-[inset_0_0_0_1px_rgba(253,249,242,0.45),0_10px_22px_-10px_rgba(40,32,24,0.55)]"
          onClick={event => {
            // Otherwise the click would go on to the container, whose `close` would run second and
            // undo the opening.
            event.stopPropagation()
            onOpenChange(!isOpen)
          }}
          {...testIdProps('report.fab.toggle')}
        >
          <ToggleIcon name="share-2" isShown={!isOpen} away="-translate-y-18" />
          <ToggleIcon name="close" isShown={isOpen} away="translate-y-18" />
        </button>
      </div>
    </>
  )
}

/**
 * Two of these lie on top of each other in the button. The one not shown is transparent and
 * shifted by `away`, so switching `isShown` on both makes them cross over.
 */
const ToggleIcon = ({ name, isShown, away }: { name: IconName; isShown: boolean; away: string }) => (
  <span
    className={classNames(
      'absolute inset-0 flex items-center justify-center transition-[opacity,transform] duration-280',
      !isShown && `opacity-0 ${away}`,
    )}
  >
    <Icon name={name} color="paper-card" size={20} />
  </span>
)

interface FabItemProps {
  /** Counted from the button upwards. */
  place: number
  isOpen: boolean
  icon: IconName
  tid: string
  onTap: () => void
  children: ReactNode
}

/** One after the other they rise out of the button; they sink back together. */
function FabItem({ place, isOpen, icon, tid, onTap, children }: FabItemProps) {
  const themeColor = useThemeColor()
  // On opening, place 0 starts at once and place 1 after 60 ms.
  const delay = isOpen ? 60 * place : 0
  // A closed item is pushed down by 59 design pixels at place 0 and by 59 + 56 = 115 at place 1,
  // back towards the button. On closing, visibility changes only after 320 ms, when the movement
  // is over; without that wait the item would vanish before it could sink.
  return (
    <button
      type="button"
      className={classNames('relative flex items-center gap-11', !isOpen && 'invisible opacity-0')}
      style={{
        transform: isOpen ? 'none' : `translateY(${designPx(59 + 56 * place)}) scale(0.72)`,
        transition: prefersStillness()
          ? 'none'
          : [
              `transform 320ms cubic-bezier(.2,.85,.3,1) ${delay}ms`,
              `opacity 240ms ease ${delay}ms`,
              `visibility 0s ${isOpen ? 0 : 320}ms`,
            ].join(', '),
      }}
      onClick={event => {
        // Leaves it to each action whether the menu closes.
        event.stopPropagation()
        onTap()
      }}
      {...testIdProps(tid)}
    >
      <span className="flex items-center gap-7 rounded-8 bg-btn-ink px-12 py-7 font-body text-13 text-paper-card leading-[1.4]">
        <span className="size-5 rounded-full bg-cinnabar" />
        {children}
      </span>
      <span
        className="mr-3 flex size-42 items-center justify-center rounded-full shadow-[inset_0_0_0_1px_#efe4d3,0_8px_18px_-10px_rgba(40,32,24,0.55)]"
        style={{ background: themeColor('#f3eee6') }}
      >
        <Icon name={icon} color="cinnabar-d" size={19} />
      </span>
    </button>
  )
}
