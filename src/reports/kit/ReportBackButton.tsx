import { FloatingBackButton } from '@/ui/FloatingBackButton.tsx'
import { designPx } from '@/ui/tokens/designPx.ts'

/** Stays in its corner over every report, one's own or a friend's. */
export const ReportBackButton = ({ onBack }: { onBack: () => void }) => (
  <FloatingBackButton
    onBack={onBack}
    top={`calc(env(safe-area-inset-top, 0px) + ${designPx(12)})`}
    size={designPx(44)}
  />
)
