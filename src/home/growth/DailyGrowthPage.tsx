/*
 * Shows the day's articles as a list, or a single one in full with a button for talking about it.
 * The session decides how the feed is queried, growthFeed makes cards of the answer, and the id in
 * the address picks one of them. From an article, discuss puts a quote into the chat's store and
 * then goes to the chat, which finds it there.
 */
import { articleQuote } from '@/chat/engine/quotes/buildQuote.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { returnToChat } from '@/reports/frame/ask/returnToChat.ts'
import { useHomeDailyGrowth } from '@/state/hooks/homeHooks.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { Button } from '@/ui/Button.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { GrowthItemCard } from './GrowthItemCard.tsx'
import { type GrowthFeedItem, growthFeed } from './growthFeed.ts'

/** Today's readings, or the one that the address names. Open to everyone: guests read the app's own articles. */
export default function DailyGrowthPage() {
  const { id } = usePageQuery()
  // Reduced to a boolean inside the selector, so a renewed token doesn't render the page again;
  // only signing in or out does.
  const isSignedIn = useSessionStore(({ token }) => Boolean(token))
  const { data, isLoading } = useHomeDailyGrowth(isSignedIn)
  const { pending, items } = growthFeed(data, isLoading)
  // Undefined without an id, but also when no card has it, as with an old address; the list is
  // shown then instead of an empty page.
  const article = items.find(card => card.id === id)

  // The notice depends on pending alone, the article on being found, and the list needs both to be
  // absent. An unknown id therefore shows no list while the feed is still pending.
  return (
    <PageShell
      header={<SecondaryPageHeader title="每日成长" onBack={backOrHome} />}
      bodyClassName="px-24 pt-20 pb-40"
    >
      {pending && (
        <p
          className="pt-96 text-center font-keben text-13 text-ink-warm-50"
          {...testIdProps('daily-growth.pending')}
        >
          今日内容生成中…
        </p>
      )}
      {article && <GrowthArticle article={article} />}
      {!pending && !article && (
        <div className="mx-auto max-w-560" {...testIdProps('daily-growth.list')}>
          {items.map(card => (
            <GrowthItemCard key={card.id} card={card} last={card === items.at(-1)} compact={false} />
          ))}
        </div>
      )}
    </PageShell>
  )
}

/**
 * The label's colours come with the article and are set as inline styles, since class names can't
 * be built from values known only at run time.
 */
const GrowthArticle = ({ article }: { article: GrowthFeedItem }) => (
  <article
    className="mx-auto flex max-w-560 flex-col items-center rounded-16 border border-hair-ink-06 bg-paper-bright px-24 pt-28 pb-24 shadow-card"
    {...testIdProps('daily-growth.article')}
  >
    <span
      className="rounded-6 py-5 pr-8 pl-12 font-keben font-semibold text-12 leading-none tracking-[0.25em]"
      style={{ background: article.bg, color: article.fg }}
    >
      {article.sourceLabel}
    </span>
    <h2 className="mt-16 text-balance text-center font-brush font-semibold text-22 text-ink leading-[1.4]">
      「{article.title}」
    </h2>
    <p className="tv-prose mt-20 w-full font-keben text-16 text-ink-warm-70 leading-[2]">{article.body}</p>
    {article.meta && (
      <p className="mt-24 w-full border-hair-ink-06 border-t pt-12 text-center font-ui text-11 text-ink-warm-42 leading-[1.5]">
        {article.meta}
      </p>
    )}
    <Button
      variant="primary"
      className="mt-24 w-full max-w-240"
      onClick={() => discuss(article)}
      {...testIdProps('daily-growth.chat-cta')}
    >
      去聊聊
    </Button>
  </article>
)

/**
 * Runs on a tap and not in a render, so it reads the store through getState and subscribes to
 * nothing.
 */
function discuss(article: GrowthFeedItem) {
  const quote = articleQuote(article)
  const chat = useChatStore.getState()
  // Without a quote the chat still opens, and a question waiting in its composer is left alone,
  // since there is no article that it could be mistaken to be about.
  if (quote) {
    chat.setPendingQuote(quote)
    // A question left over from elsewhere would be asked about this article.
    chat.consumeComposerPrefill()
  }
  // Comes last, so that the quote is in place and the old question gone before the chat shows.
  returnToChat()
}
