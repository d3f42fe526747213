/*
 * Shows today's reading on the home page: it asks a hook for the day's articles, lets `growthFeed`
 * decide what to draw, and hands the resulting items to compact cards. A tap opens the daily
 * growth page with the item's id.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { DAILY_GROWTH_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useHomeDailyGrowth } from '@/state/hooks/homeHooks.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { SectionHeader } from '../SectionHeader.tsx'
import { GrowthItemCard } from './GrowthItemCard.tsx'
import { growthFeed } from './growthFeed.ts'

/** Something to read today. */
export function GrowthSection() {
  const { data, isPending } = useHomeDailyGrowth()
  // A pending feed comes with an empty list, so the waiting text and the cards don't appear
  // together.
  const { pending, items } = growthFeed(data, isPending)
  return (
    <section {...testIdProps('home.growth')}>
      <SectionHeader title="每日成长" rightText="每日更新" tid="home.growth.head" marginBottom={8} />
      {pending && (
        <p className="py-14 font-keben text-13 text-ink-warm-50" {...testIdProps('home.growth.pending')}>
          今日内容生成中…
        </p>
      )}
      {items.map(card => (
        <GrowthItemCard
          key={card.id}
          card={card}
          last={card === items.at(-1)}
          compact
          onClick={() => routeNavigator.push(DAILY_GROWTH_PAGE_PATH, { id: card.id })}
        />
      ))}
    </section>
  )
}
