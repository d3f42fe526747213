/*
 * Asks for a conversation title in a confirm dialog, with a counter beside the field. It keeps no
 * text of its own: what is typed is cut to the limit, handed up through `onInput`, and comes back
 * as `title`.
 */
import { truncateCodePoints } from '@/shared/graphemes.ts'
import { TextField } from '@/ui/fields/TextField.tsx'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'

/**
 * The counter spreads the string into code points, so 😀 counts as 1, where `length` would say 2.
 */
const MAX_TITLE_LENGTH = 20

interface RenameDialogProps {
  /** Null while nothing is renamed. */
  title: string | null
  onInput: (title: string) => void
  onSave: () => void
  onClose: () => void
}

export function RenameDialog({ title, onInput, onSave, onClose }: RenameDialogProps) {
  const text = title ?? ''
  // Closes both ways to save, the button and the keyboard's confirm key. Spaces alone count as
  // blank, yet the text handed up isn't trimmed.
  const isBlank = text.trim() === ''
  return (
    <ConfirmDialog
      visible={title !== null}
      title="编辑对话名称"
      cancelLabel="取消"
      confirmLabel="保存"
      confirmDisabled={isBlank}
      onConfirm={onSave}
      onClose={onClose}
    >
      <div className="flex items-center gap-10">
        <TextField
          value={text}
          onInput={typed => onInput(truncateCodePoints(typed, MAX_TITLE_LENGTH))}
          onConfirm={isBlank ? undefined : onSave}
          confirmType="done"
          placeholder="给这个对话起个名字"
          autoFocus
          testId="chat.convrename.input"
        />
        <span className="shrink-0 font-ui text-12 text-ink-ghost tabular-nums">
          {[...text].length}/{MAX_TITLE_LENGTH}
        </span>
      </div>
    </ConfirmDialog>
  )
}
