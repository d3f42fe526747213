import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { RitualRun } from './createRitualRun.ts'

/** A report that the user has chosen, but has to unlock first. */
export interface LockedReport {
  artifactId: string
  reportId?: string
  name?: string
}

/** What every ritual's own component gets: the step to draw, and the ways to answer it. Mounted anew for each run. */
export interface RitualProps {
  /** The step is `snapshot.current`, its request `current.payload`; the answers so far are in `snapshot.collected`. */
  snapshot: RitualSnapshot
  /** Something is queued or on its way to the server. */
  isAdvancing: boolean
  /**
   * Gives the step's final answer, once however often it is called. True: the server has it, and the next snapshot is
   * here. False: the user has been told, and the step can be answered again.
   */
  answer(result: object): Promise<boolean>
  /** Keeps what the step has come to so far, for a user who comes back. Silent: false when it got lost. */
  report(progress: object): Promise<boolean>
  /** The user can't go on: the ritual ends without a report. */
  onGiveUp(): void
  /** The ritual has shown its end: the chat comes back, and its report arrives there. */
  onClose(): void
  /** Call it once the answer that chooses the report was accepted: the way to unlock it opens in the chat. */
  onOpenLockedReport(report: LockedReport): void
  /** For more than one answer, and for saving people ahead of an answer. */
  run: RitualRun
  /** Contacts that forms of this run have put on record, by label. */
  ownContacts: Map<string, string>
}
