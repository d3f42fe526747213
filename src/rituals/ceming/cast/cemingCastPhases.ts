/** What the cast of a name goes through. */
export const CEMING_CAST_PHASES = ['qi', 'strokes', 'ben', 'bian', 'hex'] as const
export type CemingCastPhase = (typeof CEMING_CAST_PHASES)[number]

/** How long each phase is shown. Every character takes its time to be counted. */
export const cemingPhaseDelays = (charCount: number) => [1500, 1200 + 460 * charCount, 2800, 2800, 4200]
