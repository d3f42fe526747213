/*
 * Draws a text input whose value, callback and length limit go together to `useFieldText`, which
 * returns the props that drive the field. Those are spread first, so the attributes written after
 * them win.
 */
import { classNames } from '@/ui/classNames.ts'
import { cellInputClass } from '@/ui/classRecipes.ts'
import { useFieldText } from '@/ui/fields/useFieldText.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface NameCellProps {
  value: string
  onInput: (text: string) => void
  /** In code points. */
  maxLength: number
  placeholder: string
  /**
   * `SubjectForm` sets this while a message about the name is shown.
   */
  emphasis?: boolean
  disabled?: boolean
  testId: string
}

/** A name, in a cell that looks like its neighbours in a form. */
export function NameCell({ placeholder, emphasis, disabled, testId, ...text }: NameCellProps) {
  return (
    <input
      {...useFieldText<HTMLInputElement>(text)}
      type="text"
      disabled={disabled}
      placeholder={placeholder}
      enterKeyHint="done"
      className={classNames(cellInputClass({ align: 'left', emphasis }), disabled && 'opacity-55')}
      {...testIdProps(testId)}
    />
  )
}
