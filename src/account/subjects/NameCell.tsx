import { cellInputClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useFieldText } from '@/ui/useFieldText.ts'

interface NameCellProps {
  value: string
  onInput: (text: string) => void
  /** In code points. */
  maxLength: number
  placeholder: string
  emphasis: boolean
  testId: string
}

/** A name, in a cell that looks like its neighbours in a form. */
export function NameCell({ placeholder, emphasis, testId, ...text }: NameCellProps) {
  return (
    <input
      {...useFieldText<HTMLInputElement>(text)}
      type="text"
      placeholder={placeholder}
      enterKeyHint="done"
      className={cellInputClass({ align: 'left', emphasis })}
      {...testIdProps(testId)}
    />
  )
}
