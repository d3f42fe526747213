import type { MouseEvent } from 'react'

/** For what stands around the text field: a tap there may not take the focus from it, or the keyboard closes. */
export const keepKeyboard = (event: MouseEvent) => event.preventDefault()
