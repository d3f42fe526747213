/*
 * Lays out the explanation of credits in a bottom sheet: the general sections first, then a
 * two-column list of sources, then the order of deduction. The wording comes from the text
 * constants, whose headings and labels also serve as React keys and so must differ within their
 * list.
 */
import type { ReactNode } from 'react'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import {
  ABOUT_CREDITS_SECTIONS,
  ABOUT_CREDITS_TITLE,
  CREDIT_SOURCES,
  CREDIT_SOURCES_TITLE,
  DEDUCTION_ORDER_TEXT,
  DEDUCTION_ORDER_TITLE,
} from './aboutCreditsTexts.ts'

interface AboutCreditsSheetProps {
  /**
   * The sheet keeps no state of its own. It stays open until the parent answers `onClose` by
   * passing false here.
   */
  open: boolean
  onClose: () => void
}

/** What credits are, where they come from, and which of them are spent first. */
export const AboutCreditsSheet = ({ open, onClose }: AboutCreditsSheetProps) => (
  <BottomSheet visible={open} onClose={onClose} className="max-h-[85%]!" testIdPrefix="about-credits">
    <div className="px-24 pt-10 pb-[calc(28*var(--spacing)+env(safe-area-inset-bottom,0px))]">
      <div className="mx-auto h-4 w-36 rounded-full bg-hair" />
      <h2 className="mt-16 text-center font-brush text-22 text-ink">{ABOUT_CREDITS_TITLE}</h2>
      {ABOUT_CREDITS_SECTIONS.map(({ heading, body }) => (
        <Section key={heading} heading={heading}>
          <p className="text-justify">{body}</p>
        </Section>
      ))}
      <Section heading={CREDIT_SOURCES_TITLE}>
        <dl className="grid grid-cols-[auto_1fr] gap-x-16 gap-y-4">
          {CREDIT_SOURCES.map(({ label, description }) => (
            <div key={label} className="contents">
              <dt className="text-ink">{label}</dt>
              <dd>{description}</dd>
            </div>
          ))}
        </dl>
      </Section>
      <Section heading={DEDUCTION_ORDER_TITLE}>
        <p className="text-justify">{DEDUCTION_ORDER_TEXT}</p>
      </Section>
    </div>
  </BottomSheet>
)

/**
 * May stand below its use, because the sheet reads it only when rendering, after the module has
 * been evaluated.
 */
const Section = ({ heading, children }: { heading: string; children: ReactNode }) => (
  <section className="mt-22 font-body text-14 text-ink-soft leading-[1.8]">
    <h3 className="mb-6 text-15 text-ink">{heading}</h3>
    {children}
  </section>
)
