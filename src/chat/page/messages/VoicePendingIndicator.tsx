import { testIdProps } from '@/ui/testIdProps.ts'
import { PulsingDots } from './PulsingDots.tsx'

/** Stands for a spoken message until its words are known. */
export const VoicePendingIndicator = ({ label }: { label: string }) => (
  <span
    className="inline-flex items-center gap-8 font-chat text-ink-soft"
    {...testIdProps('chat.voice-pending-indicator')}
  >
    {label}
    <PulsingDots />
  </span>
)
