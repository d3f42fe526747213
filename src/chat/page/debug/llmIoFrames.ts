import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'

type Frames = ChatStoreState['ephemeralLlmIo']

/** The steps of a run, or of the run that a tool call has started, in their order. */
export function llmIoFramesFor(
  frames: Frames,
  by: 'runId' | 'sourceToolCallId',
  id: string | null | undefined,
) {
  if (!id) return []
  return Object.values(frames)
    .filter(frame => frame[by] === id)
    .sort((a, b) => (a.stepIndex ?? 0) - (b.stepIndex ?? 0))
}
