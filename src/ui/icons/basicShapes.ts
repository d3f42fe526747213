/*
 * Reads a handful of Lucide files as raw text and keeps their inner shapes, under the app's own
 * names: "close" is Lucide's x. BasicIcon draws from this table directly, and iconRegistry takes
 * the same entries over.
 */
import check from 'lucide-static/icons/check.svg?raw'
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw'
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw'
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw'
import eye from 'lucide-static/icons/eye.svg?raw'
import eyeOff from 'lucide-static/icons/eye-off.svg?raw'
import user from 'lucide-static/icons/user.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { shapesOf } from './shapesOf.ts'

/** The few icons that the first pages need. They load without the other ninety. */
export const basicShapes = {
  user: shapesOf(user),
  'chevron-left': shapesOf(chevronLeft),
  close: shapesOf(x),
  'chevron-right': shapesOf(chevronRight),
  'chevron-down': shapesOf(chevronDown),
  eye: shapesOf(eye),
  'eye-off': shapesOf(eyeOff),
  check: shapesOf(check),
}

/**
 * Follows the keys above, so a new shape is at once a valid name for BasicIcon.
 */
export type BasicIconName = keyof typeof basicShapes
