/*
 * Shows a small centred pill with a star and a notice, which is the shared AI label unless the
 * caller passes another. The test id goes on the text rather than the pill, so a test reads just
 * the words.
 */
import { AI_CONTENT_LABEL } from '@/shared/generatedContentLabels.ts'
import { IconImage } from '@/ui/icons/IconImage.tsx'
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * The colour is written into the drawing, since an SVG used as an image doesn't inherit colours
 * from the page.
 */
export const AI_PILL_STAR_ICON = svgDataUri(
  '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9" viewBox="0 0 24 24" fill="none" stroke="#bd4a32" stroke-width="2.4" stroke-linejoin="round" stroke-linecap="round"><path d="M12 3L14.4 8.4L20 9.3L16 13.4L16.9 19L12 16.4L7.1 19L8 13.4L4 9.3L9.6 8.4Z"/></svg>',
)

/** Closes every report: its words were generated. */
export const AiLabelPill = ({ tid, label = AI_CONTENT_LABEL }: { tid?: string; label?: string }) => (
  <div className="flex select-none justify-center">
    <span className="inline-flex items-center gap-4 rounded-full border border-hair bg-paper-card px-9 py-4">
      <IconImage source={AI_PILL_STAR_ICON} size={9} />
      <span className="font-ui text-10 text-ink-faint leading-none" {...(tid && testIdProps(tid))}>
        {label}
      </span>
    </span>
  </div>
)
