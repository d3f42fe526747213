/*
 * Renders a mask and a drawer that stay in the page and are moved by CSS transitions when `open`
 * changes. The parent owns `open`; the mask and the modal keys ask for a change through `onClose`.
 * The drawer's content is mounted on the first opening and kept from then on, so it is still there
 * while the drawer slides out. The rows below call their own callback and nothing else, so closing
 * the drawer after a choice is up to the parent.
 */
import { type ReactNode, useState } from 'react'
import type { MemberTier } from '@/shared/memberTier.ts'
import { Avatar } from '../Avatar.tsx'
import { classNames } from '../classNames.ts'
import { Icon } from '../Icon.tsx'
import type { IconName } from '../icons/iconName.ts'
import { MemberTierBadge } from '../MemberTierBadge.tsx'
import { TapBox } from '../TapBox.tsx'
import { testIdProps } from '../testIdProps.ts'
import { SHEET_MASK_STYLE } from './sheetMask.ts'
import { useModalKeys } from './useModalKeys.ts'

interface ChatControlPanelProps {
  open: boolean
  onClose: () => void
  onGoods: () => void
  onCredits: () => void
  onReportCards: () => void
  /**
   * Left out or empty, the row shows its label alone.
   */
  reportCardsSubtitle?: string
  onInvite: () => void
  onSettings: () => void
  /**
   * Null and an empty name both show as 我的.
   */
  accountName?: string | null
  accountAvatarUrl?: string | null
  accountGender?: string | null
  /**
   * Without a tier no badge is drawn.
   */
  memberTier?: MemberTier | null
}

/** The drawer with the account and everything to buy. It stays mounted; `open` slides it in. */
export function ChatControlPanel(props: ChatControlPanelProps) {
  const { open, onClose } = props
  // The drawer's element while open, null otherwise. The element never unmounts, so the `ref`
  // below switches to undefined on closing; React then calls the old one with null, and
  // `useModalKeys` lets go of the keyboard. State rather than a ref object, because the hook has
  // to run again when the element arrives.
  const [openDrawer, setOpenDrawer] = useState<HTMLElement | null>(null)
  useModalKeys(openDrawer, onClose)
  // Nobody waits for what stands in a drawer that was never open.
  const [isFilled, setFilled] = useState(open)
  // Set during render, not in an effect, so React renders again at once and the drawer doesn't
  // slide in empty. The `!isFilled` check ends the loop, and nothing sets it back to false.
  if (open && !isFilled) setFilled(true)

  // On closing, taps are let through at once, but `visibility` waits 0.42 s, as long as the
  // drawer's slide; a shorter delay would cut the movement off. On opening that transition is
  // absent, so the drawer is visible from its first frame. Touch moves stop here so that React
  // handlers further out don't take them for their own gestures. The shadow goes with `open`, or
  // it could show at the screen's edge.
  return (
    <div
      className={classNames(
        'tv-chat-control-panel fixed inset-0 z-60 touch-none',
        // Hidden for readers and the Tab key as soon as the drawer is out of sight.
        !open && 'invisible pointer-events-none [transition:visibility_0s_.42s]',
      )}
      onTouchMove={event => event.stopPropagation()}
    >
      <div
        {...testIdProps('chat.panel.overlay')}
        role="none"
        className={classNames('absolute inset-0 [transition:opacity_.36s_ease]', !open && 'opacity-0')}
        style={SHEET_MASK_STYLE}
        onClick={() => onClose()}
      />
      <div
        {...testIdProps('chat.panel.drawer')}
        ref={open ? setOpenDrawer : undefined}
        role="dialog"
        aria-modal="true"
        tabIndex={-1}
        className={classNames(
          'tv-chat-control-panel-drawer absolute inset-y-0 left-0 flex w-[81%] max-w-[316px] flex-col bg-paper outline-none',
          'safe-pt-chat [transition:transform_.42s_cubic-bezier(.22,.61,.36,1)]',
        )}
        style={{
          transform: open ? 'none' : 'translateX(-102%)',
          boxShadow: open ? '0.75rem 0 3.25rem -1rem var(--mask)' : 'none',
        }}
      >
        {isFilled && <PanelEntries {...props} />}
        {isFilled && <AccountRow {...props} />}
      </div>
    </div>
  )
}

/**
 * The part of the drawer that scrolls: `min-h-0 flex-1` lets it shrink below its content, which
 * keeps the account row in sight beneath it.
 */
function PanelEntries({
  onGoods,
  onCredits,
  onReportCards,
  reportCardsSubtitle,
  onInvite,
}: ChatControlPanelProps) {
  return (
    <div className="min-h-0 flex-1 overflow-y-auto overscroll-contain px-14 pt-6">
      <EntryRow testId="goods" icon="goods" label="好物" subtitle="臻选 · 为您所备" onClick={onGoods} />
      <EntryRow testId="credits" icon="coin" label="订阅与积分" onClick={onCredits} />
      <EntryRow
        testId="report-cards"
        icon="ticket"
        label="我的报告卡"
        subtitle={reportCardsSubtitle}
        onClick={onReportCards}
      />
      <EntryRow
        testId="invite"
        icon="invite"
        label="邀请好友"
        trailing={
          <span className="shrink-0 rounded-full bg-cinnabar px-8 py-2 font-ui text-10 text-on-fill">
            赚积分
          </span>
        }
        onClick={onInvite}
      />
    </div>
  )
}

const Chevron = () => <Icon name="chevron-right" color="ink-ghost" size={18} strokeWidth={2} />

interface EntryRowProps {
  /**
   * Appended to `chat.panel.`, so `goods` becomes `chat.panel.goods`.
   */
  testId: string
  icon: IconName
  label: string
  subtitle?: string
  trailing?: ReactNode
  onClick: () => void
}

/**
 * The chevron stands in only for an undefined `trailing`; null would leave the row's end empty.
 */
function EntryRow({ testId, icon, label, subtitle, trailing = <Chevron />, onClick }: EntryRowProps) {
  // `min-w-0` on the middle column lets a long label be cut with an ellipsis instead of pushing
  // `trailing` out of the row.
  return (
    <TapBox
      {...testIdProps(`chat.panel.${testId}`)}
      className="flex cursor-pointer items-center gap-12 border-hair border-t py-12 first:border-t-0"
      onClick={() => onClick()}
    >
      <div className="flex size-38 shrink-0 items-center justify-center rounded-field border border-hair bg-paper-card">
        <Icon name={icon} color="ink-soft" size={20} strokeWidth={1.7} />
      </div>
      <div className="min-w-0 flex-1">
        <div className="truncate font-body text-16 text-ink">{label}</div>
        {subtitle && (
          <div className="mt-2 truncate font-ui text-11 text-ink-ghost tracking-[0.3px]">{subtitle}</div>
        )}
      </div>
      {trailing}
    </TapBox>
  )
}

function AccountRow({
  accountName,
  accountAvatarUrl,
  accountGender,
  memberTier,
  onSettings,
}: ChatControlPanelProps) {
  // The bottom padding grows with the phone's safe area: an inset of 34px makes it 56px, and
  // without one it stays 22px.
  return (
    <TapBox
      {...testIdProps('chat.panel.settings')}
      className="flex shrink-0 cursor-pointer items-center gap-10 border-hair border-t px-14 pt-12 pb-[calc(22px+env(safe-area-inset-bottom,0px))]"
      onClick={() => onSettings()}
    >
      <Avatar url={accountAvatarUrl} gender={accountGender} size={40} />
      <div className="flex min-w-0 flex-1 items-center">
        <span className="truncate font-body text-15.5 text-ink">{accountName || '我的'}</span>
        {memberTier && <MemberTierBadge tier={memberTier} />}
      </div>
      <Chevron />
    </TapBox>
  )
}
