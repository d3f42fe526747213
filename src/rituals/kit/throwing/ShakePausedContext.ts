import { createContext } from 'react'

/** While the user is asked something else, a jolt of the phone throws nothing. */
export const ShakePausedContext = createContext(false)
