import type { SharedReportPreview as Preview } from '@/api/reportEndpoints.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { textOf } from '@/shared/looseFields.ts'
import { type SharedReportView, sharedReportLoginTarget, shareGateTexts } from '@/shared/shareTexts.ts'
import { Button } from '@/ui/Button.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { Paragraphs, SharedReportTexts } from './SharedReportTexts.tsx'

interface SharedReportPreviewProps {
  shared: Preview
  shareToken: string
  view?: SharedReportView
}

/** The beginning of a report, and the way to the rest of it. */
export function SharedReportPreview({ shared, shareToken, view }: SharedReportPreviewProps) {
  const { heading, sub, button } = shareGateTexts(false)
  function signUp() {
    const { path, params } = sharedReportLoginTarget(shareToken, view)
    routeNavigator.push(path, params)
  }
  return (
    <SharedReportTexts shared={shared}>
      <div className="relative min-h-160">
        <Paragraphs texts={(textOf(shared.preview) || '…').split(/\n{2,}/)} />
        {shared.hasMore && (
          <div className="pointer-events-none absolute inset-x-0 bottom-0 h-96 bg-linear-to-b from-transparent via-42% via-paper/55 to-paper/95" />
        )}
      </div>
      <section className="mt-20 text-center">
        <h2 className="font-brush text-20">{heading}</h2>
        <p className="mt-8 text-13 text-ink-soft leading-[1.7]">
          <Phrases>{sub}</Phrases>
        </p>
        <Button variant="primary" size="tall" className="mt-18 w-full" onClick={signUp}>
          {button}
        </Button>
      </section>
    </SharedReportTexts>
  )
}
