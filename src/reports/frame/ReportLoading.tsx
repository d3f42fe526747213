import type { ReactNode } from 'react'
import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { Typography } from '@/ui/Typography.tsx'

/** The children tell more about a long wait. */
export const ReportLoading = ({ text, children }: { text: string; children?: ReactNode }) => (
  <div className="flex min-h-dvh-safe flex-col items-center justify-center gap-18 bg-paper px-32 text-center">
    <TaijiSpinner size={46} spinSeconds={2.5} />
    <Typography level="handwritten" className="text-ink-soft">
      {text}
    </Typography>
    {children}
  </div>
)
