import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualScreenColumn } from './RitualScreenColumn.tsx'
import { RitualTitle } from './RitualTitledPanel.tsx'

interface RitualPeoplePanelProps {
  title: string
  subtitle?: string
  /** A choice is on its way: the list takes no other. */
  pending?: boolean
  listClassName?: string
  testId?: string
  listTestId?: string
  /** Rows of people, and what stands between them. */
  children: ReactNode
}

/** Whom a ritual is about. The list scrolls under its title. */
export const RitualPeoplePanel = ({
  title,
  subtitle,
  pending,
  listClassName,
  testId,
  listTestId,
  children,
}: RitualPeoplePanelProps) => (
  <RitualScreenColumn
    className="animate-mask-in pt-[calc(env(safe-area-inset-top,0px)+72px)]"
    testId={testId}
  >
    <RitualTitle className="whitespace-nowrap">{title}</RitualTitle>
    {subtitle && <p className="mt-8 text-center font-body text-13 text-ink-faint">{subtitle}</p>}
    <div
      inert={pending}
      className={classNames(
        'mx-auto mt-20 flex min-h-0 w-full max-w-480 flex-1 flex-col gap-10 overflow-y-auto overscroll-contain px-(--tv-ritual-page-x) pb-40 transition-opacity',
        listClassName,
      )}
      {...(listTestId && testIdProps(listTestId))}
    >
      {children}
    </div>
  </RitualScreenColumn>
)

export const PeopleCaption = ({ children, className }: { children: string; className?: string }) => (
  <span className={classNames('font-body text-12 text-ink-faint tracking-[0.12em]', className)}>
    {children}
  </span>
)
