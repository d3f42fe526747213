import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'

interface FormSectionProps {
  caption: string
  className?: string
  children: ReactNode
}

/** A part of a form under its small caption. */
export const FormSection = ({ caption, className, children }: FormSectionProps) => (
  <div className={classNames('flex flex-col gap-8', className)}>
    <span className="font-ui text-ink-faint text-xs tracking-wide">{caption}</span>
    {children}
  </div>
)
