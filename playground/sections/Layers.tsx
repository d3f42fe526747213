/*
 * Opens the sheets, dialogs and the drawer that can cover a page, each from its own button. A
 * single state value names the open layer, so at most one is visible, and null closes whichever it
 * is. The layers stay rendered and are told by a prop whether to show, so each sees the change
 * when it is closed. Confirmed dialogs are counted on the page, and test ids mark the parts that a
 * test may want to reach.
 */
import { type ReactNode, useState } from 'react'
import { Button } from '@/ui/Button.tsx'
import { TextField } from '@/ui/fields/TextField.tsx'
import { ListRow } from '@/ui/ListRow.tsx'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { ChatControlPanel } from '@/ui/layers/ChatControlPanel.tsx'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'

/**
 * These names tie a button to its layer and also end the button's test id: "rename" gives
 * layers.rename. A new name needs an entry in OPENERS and a layer below that compares with it.
 */
type Layer =
  'sheet' | 'long-sheet' | 'right-sheet' | 'top-sheet' | 'confirm' | 'delete' | 'notice' | 'rename' | 'drawer'

/**
 * The buttons appear in this order. The layer serves as React key, so each may be listed only
 * once.
 */
const OPENERS: readonly { layer: Layer; label: string }[] = [
  { layer: 'sheet', label: '底部' },
  { layer: 'long-sheet', label: '长列表' },
  { layer: 'right-sheet', label: '右侧' },
  { layer: 'top-sheet', label: '顶部' },
  { layer: 'confirm', label: '确认' },
  { layer: 'delete', label: '删除' },
  { layer: 'notice', label: '告知' },
  { layer: 'rename', label: '改名' },
  { layer: 'drawer', label: '抽屉' },
]

/**
 * Forty rows are far more than the list's 300 pixels can hold, so it has to scroll inside its
 * sheet. The number keeps the labels distinct, as they are also the keys.
 */
const CITIES = Array.from({ length: 40 }, (_, index) => `第 ${index + 1} 行`)

/** Everything that comes over a page, each opened by a button. */
export function Layers() {
  const [layer, setLayer] = useState<Layer | null>(null)
  // Written at each input of the rename field. It lives here and not in the dialog, so the text is
  // still there when the dialog opens again, whether it was saved or cancelled. A name of only
  // spaces disables the save button.
  const [name, setName] = useState('去留之间')
  // Counts confirmations, not openings: leaving one dialog by its confirm button and the next by
  // cancelling shows 1.
  const [taps, setTaps] = useState(0)
  // Also given to the drawer's entries, so choosing one there just shuts the drawer.
  const close = () => setLayer(null)
  // Shared by the three dialogs that ask something; the notice gets no onConfirm. Closing is done
  // here, since visibility is decided by this component's state.
  const confirm = () => {
    setTaps(count => count + 1)
    close()
  }

  return (
    <>
      <div className="flex flex-wrap gap-10">
        {OPENERS.map(opener => (
          <Button
            key={opener.layer}
            variant="secondary"
            onClick={() => setLayer(opener.layer)}
            data-testid={`layers.${opener.layer}`}
          >
            {opener.label}
          </Button>
        ))}
      </div>
      <p className="mt-12 font-ui text-12 text-ink-faint">
        confirmed: <span data-testid="layers.confirmed">{taps}</span>
      </p>

      <BottomSheet visible={layer === 'sheet'} onClose={close}>
        <SheetBody title="给这次回答打个分">
          <ListRow label="说到心里了" />
          <ListRow label="还差一点" />
          <ListRow label="没答到点上" lastInGroup />
        </SheetBody>
      </BottomSheet>

      <BottomSheet visible={layer === 'long-sheet'} onClose={close}>
        <SheetBody title="选择城市">
          <div className="h-[300px] overflow-y-auto overscroll-contain" data-testid="layers.list">
            {CITIES.map(city => (
              <ListRow key={city} label={city} chevron={false} />
            ))}
          </div>
        </SheetBody>
      </BottomSheet>

      <BottomSheet visible={layer === 'right-sheet'} onClose={close} side="right" className="w-[260px]">
        <SheetBody title="筛选">
          <ListRow label="全部报告" />
          <ListRow label="只看已解锁" lastInGroup />
        </SheetBody>
      </BottomSheet>

      <BottomSheet visible={layer === 'top-sheet'} onClose={close} side="top">
        <SheetBody title="卦象全文">
          <p className="font-body text-15 text-ink-soft leading-relaxed">
            山水蒙。山下出泉，蒙；君子以果行育德。
          </p>
        </SheetBody>
      </BottomSheet>

      <ConfirmDialog
        visible={layer === 'confirm'}
        title="这就走了？"
        message="去吧，缘来缘往，不必挂怀。"
        confirmLabel="退出"
        onConfirm={confirm}
        onClose={close}
      />
      <ConfirmDialog
        visible={layer === 'delete'}
        title="删除这个对话？"
        message="删除后，里面的问答都找不回来了。"
        tone="danger"
        cancelLabel="取消"
        confirmLabel="删除"
        onConfirm={confirm}
        onClose={close}
      />
      <ConfirmDialog
        visible={layer === 'notice'}
        title="老师今日已歇"
        message="明早七点，再来问。"
        onClose={close}
      />
      <ConfirmDialog
        visible={layer === 'rename'}
        title="编辑对话名称"
        cancelLabel="取消"
        confirmLabel="保存"
        confirmDisabled={name.trim() === ''}
        onConfirm={confirm}
        onClose={close}
      >
        <TextField
          value={name}
          onInput={setName}
          placeholder="给这个对话起个名字"
          autoFocus
          testId="layers.rename.input"
        />
      </ConfirmDialog>

      <ChatControlPanel
        open={layer === 'drawer'}
        onClose={close}
        onGoods={close}
        onCredits={close}
        onReportCards={close}
        reportCardsSubtitle="还有 3 张可用"
        onInvite={close}
        onSettings={close}
        accountName="阿岑"
        accountGender="female"
        memberTier="plus"
      />
    </>
  )
}

/**
 * Gives the sheets a common title and padding. At the bottom the safe area is added to the 20
 * pixels: an inset of 34 makes 54, and where there is none it counts as 0.
 */
const SheetBody = ({ title, children }: { title: string; children: ReactNode }) => (
  <div className="px-20 pt-22 pb-[calc(20px+env(safe-area-inset-bottom,0px))]">
    <h3 className="mb-10 text-center font-brush text-18 text-ink">{title}</h3>
    {children}
  </div>
)
