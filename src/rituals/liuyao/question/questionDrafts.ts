import { registerPersonalData } from '@/state/logout.ts'

/** Half-typed questions by the ritual's run id, for a user who leaves the page and comes back. */
export const questionDrafts = new Map<string, string>()

registerPersonalData(() => questionDrafts.clear())
