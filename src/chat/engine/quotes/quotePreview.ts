/*
 * Reduces a quote to one line for display: who spoke, an optional icon or thumbnail, and a short
 * body. The kind decides which field supplies the body, and a missing field still gives a usable
 * line.
 */
import { truncateCodePoints } from '@/shared/graphemes.ts'
import { collapseWhitespace } from './buildQuote.ts'
import type { ChatQuote } from './ChatQuote.ts'

const QUOTE_PREVIEW_MAX = 80

export interface QuotePreview {
  who: string
  icon?: 'report' | 'scroll'
  /** The first quoted picture. */
  thumbnailFileId?: string
  body: string
}

/** The one line that stands for a quote. */
export function quotePreview({
  kind,
  authorRole,
  text,
  report,
  reportLocked,
  image,
  article,
}: ChatQuote): QuotePreview {
  const preview = (body = '') => truncateCodePoints(collapseWhitespace(body), QUOTE_PREVIEW_MAX)
  const who = authorRole === 'user' ? '我：' : '老师：'
  switch (kind) {
    case 'article':
      return { who: '每日成长：', icon: 'scroll', body: preview(article?.title) }
    case 'report':
      // The name isn't shortened here, so the lock note after it can't be cut off.
      return { who, icon: 'report', body: (report?.name ?? '') + (reportLocked ? '（未解锁）' : '') }
    case 'image':
      // The thumbnail shows the first picture, while the label counts them all.
      return { who, thumbnailFileId: image?.fileIds[0], body: imageCountLabel(image?.fileIds.length ?? 0) }
    case 'message':
      return { who, body: preview(text) }
  }
}

/**
 * Counts of 0 and 1 give the plain label; 3 gives '[图片 ×3]'.
 */
export const imageCountLabel = (count: number) => (count > 1 ? `[图片 ×${count}]` : '[图片]')
