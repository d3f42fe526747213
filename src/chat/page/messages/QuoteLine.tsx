/*
 * Draws a quote on one line, cut off at the end when it is too long. `quotePreview` gives the
 * parts to show: who, an icon, a thumbnail and the body. `openQuoted` decides how the body is
 * drawn: as a button if there is a page to open, else as plain text.
 */
import type { MouseEvent } from 'react'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import { quotePreview } from '@/chat/engine/quotes/quotePreview.ts'
import { openReport } from '@/navigation/openReport.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { DAILY_GROWTH_PAGE_PATH } from '@/shared/pagePaths.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { QuoteThumb } from './QuoteThumb.tsx'
import type { ResolveImageUrl } from './useImageUrl.ts'

interface QuoteLineProps {
  quote: ChatQuote
  /** In fixed pixels, like `ruleGap`. */
  ruleHeight: number
  ruleGap: number
  /** Colour of the icon of reports and articles. */
  reportAccentHex?: string
  resolveImageUrl?: ResolveImageUrl
  tid?: string
}

/** What a user message refers to, on one line. A report or an article opens with a tap. */
export function QuoteLine({
  quote,
  ruleHeight,
  ruleGap,
  reportAccentHex = chromeTones.accent,
  resolveImageUrl,
  tid,
}: QuoteLineProps) {
  const { who, icon, thumbnailFileId, body } = quotePreview(quote)
  // Null for a quote that leads nowhere; the choice between button and text below rests on this.
  const open = openQuoted(quote)

  function handleClick(event: MouseEvent) {
    // Whatever holds the line may react to taps itself; this one is meant for the quoted page
    // alone.
    event.stopPropagation()
    open?.()
  }

  // The thumbnail is 16 pixels beside a rule of 13 and 15 beside any other. Its key is the file
  // id, so another file gets a fresh thumbnail instead of the state of the last one.
  return (
    <div
      className="flex min-w-0 items-center whitespace-nowrap font-chat text-13 text-ink-faint leading-[1.55]"
      {...(tid && testIdProps(tid))}
    >
      <span
        className="w-[2px] shrink-0 rounded-[1px] bg-hair"
        style={{ height: ruleHeight, marginRight: ruleGap }}
      />
      <span className="shrink-0">{who}</span>
      {icon && <Icon name={icon} size={12} strokeWidth={1.9} color={reportAccentHex} className="mr-[3px]" />}
      {thumbnailFileId && (
        <span className="mr-[3px] inline-flex shrink-0">
          <QuoteThumb
            key={thumbnailFileId}
            fileId={thumbnailFileId}
            resolveUrl={resolveImageUrl}
            size={ruleHeight === 13 ? 16 : 15}
            tid={tid && `${tid}.thumb`}
          />
        </span>
      )}
      {open ? (
        <button
          type="button"
          className="cursor-pointer truncate text-cinnabar underline underline-offset-[3px]"
          onClick={handleClick}
        >
          {body}
        </button>
      ) : (
        <span className="flex-1 truncate">{body}</span>
      )}
    </div>
  )
}

/**
 * The kind alone isn't enough: a report or an article that comes without its data gives null as
 * well, and its line can't be tapped.
 */
function openQuoted({ kind, report, article }: ChatQuote): (() => void) | null {
  if (kind === 'report' && report) return () => openReport({ skillName: report.type, artifactId: report.id })
  if (kind === 'article' && article) {
    return () => routeNavigator.push(DAILY_GROWTH_PAGE_PATH, { id: article.id })
  }
  return null
}
