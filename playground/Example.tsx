import type { ReactNode } from 'react'

interface ExampleProps {
  /** Says which state the part below is in. */
  label: string
  children: ReactNode
}

export const Example = ({ label, children }: ExampleProps) => (
  <div className="flex flex-col gap-8">
    <span className="font-ui text-12 text-ink-faint">{label}</span>
    {children}
  </div>
)
