import { type CSSProperties, type ReactNode, type TouchEvent, useState } from 'react'
import { classNames } from '../classNames.ts'
import { riseInClass, type SheetSide, sheetPanelClass } from '../classRecipes.ts'
import { testIdProps } from '../testIdProps.ts'
import { ModalLayer } from './ModalLayer.tsx'
import { useLastVisible } from './useLastVisible.ts'
import { useModalKeys } from './useModalKeys.ts'
import { usePresence } from './usePresence.ts'
import { useSheetDrag } from './useSheetDrag.ts'

interface BottomSheetProps {
  visible: boolean
  onClose?: () => void
  side?: SheetSide
  /** Only a sheet at the bottom can be pulled down. */
  dragToClose?: boolean
  className?: string
  panelStyle?: CSSProperties
  /** For the whole screen around the panel: another level, for one. */
  layerClassName?: string
  /** Names the mask and the panel: "….mask", "….sheet". */
  testIdPrefix?: string
  maskTestId?: string
  children?: ReactNode
}

// As wide as a phone at most: in a browser's window its rows would lose sight of their ends.
const ACROSS = 'inset-x-0 mx-auto max-w-[560px]'

const SIDE_CLASSES: Record<SheetSide, string> = {
  // A strip of the page stays in sight, to tap on.
  bottom: `${ACROSS} bottom-0 max-h-[calc(100%-32px)]`,
  top: `${ACROSS} top-0 max-h-full`,
  right: 'inset-y-0 right-0 max-w-full',
}

export function BottomSheet({
  visible,
  onClose,
  side = 'bottom',
  dragToClose = true,
  className,
  panelStyle,
  layerClassName,
  testIdPrefix,
  maskTestId = testIdPrefix && `${testIdPrefix}.mask`,
  children,
}: BottomSheetProps) {
  const { shown, closing, skipExit } = usePresence(visible)
  const content = useLastVisible(visible, children)
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  const openPanel = visible ? panel : null
  const isDraggable = side === 'bottom' && dragToClose && onClose !== undefined
  const drag = useSheetDrag(isDraggable ? openPanel : null, () => {
    skipExit()
    onClose?.()
  })
  useModalKeys(openPanel, onClose)

  if (!shown) return null
  return (
    <ModalLayer
      closing={closing}
      isMaskFading={drag.isLeaving}
      onClose={onClose}
      className={layerClassName}
      maskTestId={maskTestId}
    >
      <div
        ref={setPanel}
        {...(testIdPrefix && testIdProps(`${testIdPrefix}.sheet`))}
        role="dialog"
        aria-modal="true"
        tabIndex={-1}
        className={classNames(
          sheetPanelClass(side),
          closing ? 'animate-sink-out' : riseInClass(),
          'absolute overflow-y-auto overscroll-contain outline-none',
          SIDE_CLASSES[side],
          className,
        )}
        style={{ ...panelStyle, ...drag.style }}
        onTouchMove={stopDragged}
        onTouchEnd={stopDragged}
      >
        {content}
      </div>
    </ModalLayer>
  )
}

/** A touch that moved the sheet is nothing for the page around it. */
function stopDragged(event: TouchEvent) {
  if (event.isDefaultPrevented()) event.stopPropagation()
}
