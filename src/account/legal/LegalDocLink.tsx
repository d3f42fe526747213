import type { CSSProperties, MouseEvent } from 'react'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { LEGAL_DOC_TITLES, type LegalDocKey, legalDocPath } from '@/shared/legalDocs.ts'
import { classNames } from '@/ui/classNames.ts'

const UNDERLINE = 'underline decoration-ink-ghost underline-offset-[3px]'
const TONE_CLASSES = {
  link: 'text-cinnabar-d',
  body: `text-ink-soft ${UNDERLINE}`,
  note: `text-ink-faint ${UNDERLINE}`,
}

interface LegalDocLinkProps {
  doc: LegalDocKey
  tone?: keyof typeof TONE_CLASSES
  style?: CSSProperties
}

/** The title of a legal document within a sentence. */
export function LegalDocLink({ doc, tone = 'note', style }: LegalDocLinkProps) {
  const path = legalDocPath(doc)

  const handleClick = (event: MouseEvent) => {
    event.preventDefault()
    // The sentence often stands in a row that is tapped for something else.
    event.stopPropagation()
    routeNavigator.push(path)
  }

  return (
    <a
      href={path}
      className={classNames('whitespace-nowrap', TONE_CLASSES[tone])}
      style={style}
      onClick={handleClick}
    >
      《{LEGAL_DOC_TITLES[doc]}》
    </a>
  )
}
