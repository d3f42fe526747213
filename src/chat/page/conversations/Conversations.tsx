/*
 * Ties the conversation panel to what can be done with one of its rows: a menu, a rename dialog
 * and a delete dialog. A single `task` holds both the step and the row it is about, so at most one
 * of the three is asked for at a time. It goes from null to `menu` on a long press, from there to
 * `rename` or `delete`, and back to null on close or confirm. The controller makes the actual
 * change.
 */
import { useState } from 'react'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import {
  type ConversationRowModel,
  UNTITLED_CONVERSATION_TITLE,
} from '../controller/conversations/conversationRows.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { shownConversationId } from '../controller/sending/composerViews.ts'
import type { PressedRect } from '../messages/useLongPress.ts'
import { ConversationMenu } from './ConversationMenu.tsx'
import { ConversationPanel } from './ConversationPanel.tsx'
import { RenameDialog } from './RenameDialog.tsx'

/** What the user is about to do with one of the conversations. */
type RowTask =
  | { kind: 'menu'; row: ConversationRowModel; rect: PressedRect }
  | { kind: 'rename'; row: ConversationRowModel; title: string }
  | { kind: 'delete'; row: ConversationRowModel }

/** The panel behind the header's title, with the menu of a row and its two dialogs. */
export function Conversations({ controller }: { controller: ChatController }) {
  const shownId = controller.useChatPage(shownConversationId)
  // Holds the model from the moment of the press: a list worked out anew meanwhile doesn't replace
  // the row in an open menu or dialog.
  const [task, setTask] = useState<RowTask | null>(null)
  const close = () => setTask(null)

  function save(row: ConversationRowModel, title: string) {
    // The dialog closes at once; the rename goes on by itself and isn't awaited here.
    close()
    void controller.conversations.renameConversationRow(row, title)
  }

  function remove(row: ConversationRowModel) {
    close()
    void controller.conversations.deleteConversationRow(row)
  }

  return (
    <>
      <ConversationPanel
        controller={controller}
        onLongPressSub={(row, rect) => setTask({ kind: 'menu', row, rect })}
      />
      {task?.kind === 'menu' && (
        <ConversationMenu
          row={task.row}
          rect={task.rect}
          onRename={() => setTask({ kind: 'rename', row: task.row, title: ownTitle(task.row) })}
          onDelete={() => setTask({ kind: 'delete', row: task.row })}
          onClose={close}
        />
      )}
      <RenameDialog
        title={task?.kind === 'rename' ? task.title : null}
        onInput={title => task && setTask({ kind: 'rename', row: task.row, title })}
        onSave={() => task?.kind === 'rename' && save(task.row, task.title)}
        onClose={close}
      />
      <ConfirmDialog
        visible={task?.kind === 'delete'}
        title="删除这个对话？"
        message={task && deletionWarning(task.row, task.row.conversationId === shownId)}
        tone="danger"
        cancelLabel="取消"
        confirmLabel="删除"
        onConfirm={() => task && remove(task.row)}
        onClose={close}
      />
    </>
  )
}

/**
 * A row that shows the placeholder title starts with an empty field, so the user needn't delete
 * the placeholder first.
 */
const ownTitle = ({ title }: ConversationRowModel) => (title === UNTITLED_CONVERSATION_TITLE ? '' : title)

/**
 * A row titled `A` that isn't on screen gives `「A」删除后不可恢复。`; for the one on screen, a clause is
 * added that the chat goes back to the one with the teacher.
 */
const deletionWarning = ({ title }: ConversationRowModel, isShown: boolean) =>
  `「${title}」删除后不可恢复${isShown ? '，将回到与老师的对话' : ''}。`
