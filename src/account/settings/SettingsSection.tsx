/*
 * Frames rows as a card under a small title; the card clips its content, so that the background of
 * a pressed row follows the rounded corners, and `dashed` changes only the border.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'

interface SettingsSectionProps {
  title: string
  dashed?: boolean
  /** The rows. */
  children: ReactNode
}

export const SettingsSection = ({ title, dashed = false, children }: SettingsSectionProps) => (
  <section className="mx-16 not-first-of-type:mt-20">
    <h2 className="mb-8 px-4 font-ui text-12 text-ink-ghost tracking-[0.08em]">{title}</h2>
    <div
      className={classNames(
        'overflow-hidden rounded-18 border border-hair bg-paper-card',
        dashed && 'border-dashed',
      )}
    >
      {children}
    </div>
  </section>
)
