import { createPageStack } from './createPageStack.ts'

/** The pages that are open, the one on top last. Starts with the app. */
export const pageStack = createPageStack(window)
