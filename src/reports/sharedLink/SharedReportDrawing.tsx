import type { ReactNode } from 'react'
import { matchReportTitle } from '@/shared/shareTexts.ts'

/** The strip and the report below it both keep clear of the phone's status bar: once is enough. */
export const SharedReportDrawing = ({ skill, children }: { skill: string; children: ReactNode }) => (
  <>
    <p className="relative z-10 flex h-[calc(env(safe-area-inset-top,0px)+3.5rem)] select-none items-end justify-center bg-paper font-body text-13 text-ink-faint leading-[2.75rem]">
      朋友分享 · {matchReportTitle(skill)}
    </p>
    <div className="mt-[calc(-1*env(safe-area-inset-top,0px))]">{children}</div>
  </>
)
