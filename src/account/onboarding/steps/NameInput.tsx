/*
 * Renders a one-line text field that leaves the handling of its value to useFieldText.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { useFieldText } from '@/ui/useFieldText.ts'

interface NameInputProps {
  value: string
  onInput: (text: string) => void
  placeholder: string
  testId: string
}

/** A name written on a line. The keyboard's own key only puts the keyboard away. */
export function NameInput({ placeholder, testId, ...props }: NameInputProps) {
  // The arrow reads text only when it runs, after the hook has returned, so it can refer to the
  // constant that is still being set here.
  const text = useFieldText<HTMLInputElement>({ ...props, onConfirm: () => text.ref.current?.blur() })
  return (
    <input
      {...text}
      type="text"
      placeholder={placeholder}
      enterKeyHint="done"
      autoComplete="off"
      className="tv-input w-full shrink-0 rounded-none border-ink-warm/18 border-b-[1px] bg-transparent pt-8 pb-14 font-body text-28 text-ink-warm tracking-[0.125rem] placeholder:text-ink-warm/40"
      {...testIdProps(testId)}
    />
  )
}
