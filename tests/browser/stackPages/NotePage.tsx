/*
 * Gives the page stack something to lose: a draft, a scrolled list, a long body and a log of page
 * events. The hooks for showing, hiding and reaching the bottom append to that log, and the page
 * prints it together with its query, so a test can read what happened from the text alone.
 */
import { useState } from 'react'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { useReachBottom } from '@/pagestack/usePageScroll.ts'
import { usePageHide, usePageShow } from '@/pagestack/usePageShow.ts'

/** A page with everything that must survive while another page covers it. */
export default function NotePage() {
  const query = usePageQuery()
  const [events, setEvents] = useState(['open'])
  // Builds on the earlier list, so events that arrive before the next render aren't lost. A log
  // that begins again with a lone 'open' means that the page was mounted anew.
  const note = (event: string) => setEvents(earlier => [...earlier, event])
  usePageShow(() => note('show'))
  usePageHide(() => note('hide'))
  useReachBottom(() => note('bottom'))

  return (
    <article style={{ padding: 24 }}>
      <h1 data-testid="name">{query.name ?? '无名'}</h1>
      <p data-testid="query">{JSON.stringify(query)}</p>
      <p data-testid="events">{events.join(' ')}</p>
      <input data-testid="draft" aria-label="草稿" />
      <ul style={{ height: 120, overflowY: 'auto' }} data-testid="list">
        {lines('一行', 40)}
      </ul>
      {lines('正文', 60)}
    </article>
  )
}

/**
 * The line is its own key, which works because the number makes it unique within its list: '一行 1'
 * to '一行 40'.
 */
const lines = (text: string, count: number) =>
  Array.from({ length: count }, (_, index) => `${text} ${index + 1}`).map(line => <li key={line}>{line}</li>)
