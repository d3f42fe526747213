/*
 * Shows the menu for a conversation that was pressed, as a layer over the whole screen: a mask, a
 * copy of the row at the place where it stands, and the two actions beside it. The copy lets
 * touches through to the mask, so pressing the bright row closes the menu as well. What the
 * actions do, and taking the menu away, is left to the callbacks; choosing an action doesn't call
 * `onClose` here.
 */
import { useRef, useState } from 'react'
import { Icon } from '@/ui/Icon.tsx'
import type { IconName } from '@/ui/icons/iconName.ts'
import { SHEET_MASK_STYLE } from '@/ui/layers/sheetMask.ts'
import { useModalKeys } from '@/ui/layers/useModalKeys.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { viewportWidth } from '@/ui/viewportWidth.ts'
import type { ConversationRowModel } from '../controller/conversations/conversationRows.ts'
import type { PressedRect } from '../messages/useLongPress.ts'
import { RowContent } from './ConversationRow.tsx'
import { placePopover } from './placePopover.ts'

/**
 * Fixed, because the place is worked out before the menu has been drawn and could be measured. The
 * style below uses the same numbers, so the two can't differ.
 */
const WIDTH_PX = 212
const HEIGHT_PX = 98

interface ConversationMenuProps {
  row: ConversationRowModel
  /** Where the row stands. */
  rect: PressedRect
  onRename: () => void
  onDelete: () => void
  onClose: () => void
}

/** Beside the row that was pressed, which stays bright above the mask. */
export function ConversationMenu({ row, rect, onRename, onDelete, onClose }: ConversationMenuProps) {
  // State and not a ref: setting it renders again, and so `useModalKeys` gets the element once it
  // exists.
  const [menu, setMenu] = useState<HTMLElement | null>(null)
  // The finger that opened the menu leaves a click on the mask when it is lifted.
  const isMaskPressed = useRef(false)
  useModalKeys(menu, onClose)
  const { left, top } = placePopover(WIDTH_PX, HEIGHT_PX, rect, viewportWidth())

  return (
    <div className="fixed inset-0 z-72">
      <div
        role="none"
        className="absolute inset-0 animate-mask-in touch-none"
        style={SHEET_MASK_STYLE}
        onPointerDown={() => {
          // A click closes the menu only if a press has begun on the mask. The finger that opened
          // the menu went down before the mask was there, so lifting it finds this still false.
          isMaskPressed.current = true
        }}
        onClick={() => isMaskPressed.current && onClose()}
        {...testIdProps('chat.convmenu.mask')}
      />
      <div
        className="pointer-events-none absolute flex items-center gap-12 rounded-12 bg-paper px-12 shadow-card"
        style={{ top: rect.top, left: rect.left, width: rect.width, height: rect.bottom - rect.top }}
      >
        <RowContent row={row} />
      </div>
      <div
        ref={setMenu}
        role="menu"
        tabIndex={-1}
        className="absolute animate-rise-in overflow-hidden rounded-14 bg-paper-card shadow-sheet outline-none"
        style={{ left, top, width: WIDTH_PX, height: HEIGHT_PX }}
        {...testIdProps('chat.convmenu')}
      >
        <MenuItem
          icon="pencil"
          label="编辑对话名称"
          color="ink"
          tid="chat.convmenu.rename"
          onClick={onRename}
        />
        <div className="mx-14 h-px bg-hair-soft" />
        <MenuItem
          icon="trash"
          label="从对话列表删除"
          color="danger-ink"
          tid="chat.convmenu.delete"
          onClick={onDelete}
        />
      </div>
    </div>
  )
}

interface MenuItemProps {
  icon: IconName
  label: string
  /**
   * The name of a colour without its leading dashes: `ink` becomes `var(--ink)` for the label and
   * goes to the icon as it is.
   */
  color: string
  tid: string
  onClick: () => void
}

const MenuItem = ({ icon, label, color, tid, onClick }: MenuItemProps) => (
  <button
    type="button"
    role="menuitem"
    className="flex h-[48px] w-full cursor-pointer items-center gap-10 px-16 font-chat text-15 active:bg-ink-warm-06"
    style={{ color: `var(--${color})` }}
    onClick={onClick}
    {...testIdProps(tid)}
  >
    <Icon name={icon} size={17} strokeWidth={1.8} color={color} />
    {label}
  </button>
)
