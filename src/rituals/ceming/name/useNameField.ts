import { useRef, useState } from 'react'
import { useFieldText } from '@/ui/fields/useFieldText.ts'
import { filterNameInput } from './cemingName.ts'

/** A field for a name. What an input method is still putting together stays as it is; only the outcome is sifted. */
export function useNameField(initialName: string) {
  const [name, setName] = useState(() => filterNameInput(initialName))
  const composing = useRef(false)
  const field = useFieldText<HTMLInputElement>({
    value: name,
    onInput: text => setName(composing.current ? text : filterNameInput(text)),
  })

  function settle() {
    composing.current = false
    setName(filterNameInput(field.ref.current?.value ?? name))
  }

  return {
    name,
    composing,
    field: {
      ...field,
      onCompositionStart() {
        composing.current = true
        field.onCompositionStart()
      },
      onCompositionEnd() {
        // No input event follows.
        field.onCompositionEnd()
        settle()
      },
      onBlur: settle,
    },
  }
}
