import { RitualDialog } from '../RitualDialog.tsx'

interface ReuseSubjectConfirmProps {
  visible: boolean
  kind: 'self' | 'contact'
  label: string
  /** The form asks for the name: the user may mean somebody else. */
  canRename: boolean
  onCancel: () => void
  onConfirm: () => void
}

/** The name belongs to somebody on record: is it the same person? */
export const ReuseSubjectConfirm = ({
  visible,
  kind,
  label,
  canRename,
  onCancel,
  onConfirm,
}: ReuseSubjectConfirmProps) => (
  <RitualDialog
    visible={visible}
    title={kind === 'self' ? '你的档案里已有生辰' : `已有「${label}」的档案`}
    body={
      kind === 'self'
        ? `用刚说的这份更新你的档案吗？已生成的生辰报告会作废。${canRename ? '也可以换个称呼，算给别人。' : ''}`
        : `用你刚说的生辰更新 TA 吗？TA 已生成的生辰报告会作废。${canRename ? '也可以换个称呼，另记一个人。' : ''}`
    }
    primary={{
      label: kind === 'self' ? '更新我的' : '更新 TA',
      onClick: onConfirm,
      testId: 'chat.ritual.reuse-subject-go',
    }}
    secondary={{
      label: canRename ? '换个称呼' : '再想想',
      onClick: onCancel,
      testId: 'chat.ritual.reuse-subject-rename',
    }}
    onEscape={onCancel}
    testId="chat.ritual.reuse-subject-confirm"
  />
)
