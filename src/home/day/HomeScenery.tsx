/*
 * Fetches the day's keywords and hands them with their pending state to the column; the identity
 * card beside it fetches its own data.
 */
import { useHomeDailyKeywords } from '@/state/hooks/homeHooks.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { IdentityCard } from './IdentityCard.tsx'
import { KeywordColumn } from './KeywordColumn.tsx'

/** Who the day is about, and what it is like. */
export function HomeScenery() {
  // Without data the column gets undefined and chooses its own fallback.
  const { data, isPending } = useHomeDailyKeywords()
  return (
    <section className="flex min-h-114 items-start gap-32" {...testIdProps('home.scenery')}>
      <IdentityCard />
      <KeywordColumn words={data?.keywords} dressing={data?.dressing} pending={isPending} />
    </section>
  )
}
