/*
 * Draws two rows of buttons that lead from the home page to other pages. The first row depends on
 * the user's cast and disappears where there is none; the second is drawn regardless and carries
 * the number of remaining report cards on its first tile. The tiles of both rows take the same
 * basic props and push their path when tapped.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import {
  CEMING_SCROLL_PAGE_PATH,
  GOODS_PAGE_PATH,
  INVITE_PAGE_PATH,
  MINGSHU_RENGE_PAGE_PATH,
  REPORT_CARDS_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { useHomeCast } from '@/state/hooks/homeHooks.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import type { IconName } from '@/ui/icons/iconName.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useRemainingCards } from './useRemainingCards.ts'

/** What is worked out from the user's birth; without it there is nothing to open. */
export function HomeEntries() {
  const { data: cast, isPending } = useHomeCast()
  // A failed request ends here too, since it leaves no cast and is no longer pending. While the
  // answer is awaited the row is drawn but takes no taps, so no page opens that may have nothing
  // to show.
  if (!cast && !isPending) return null
  return (
    // Hardly anybody has none: they keep their place until the answer is there.
    <div
      className={classNames('flex gap-8', isPending && 'pointer-events-none animate-ink-pulse')}
      {...testIdProps('home.features.entries')}
    >
      <EntryCard
        icon="sparkles"
        label="日柱人格"
        path={MINGSHU_RENGE_PAGE_PATH}
        tid="home.features.rizhu-renge"
      />
      <EntryCard
        icon="type"
        label="名字画卷"
        path={CEMING_SCROLL_PAGE_PATH}
        tid="home.features.name-scroll"
      />
    </div>
  )
}

/**
 * The count comes from a hook called among the props, so it runs with this component and must not
 * be made conditional. Both null (not known yet) and 0 leave the badge out, because the tile only
 * tests whether the count is truthy; 3 shows a badge with 3.
 */
export const HomeFeatures = () => (
  <div className="flex gap-8" {...testIdProps('home.features')}>
    <FeatureTile
      icon="ticket"
      label="报告卡"
      path={REPORT_CARDS_PAGE_PATH}
      tid="home.features.report-cards"
      count={useRemainingCards()}
    />
    <FeatureTile icon="goods" label="好物" path={GOODS_PAGE_PATH} tid="home.features.goods" />
    <FeatureTile icon="invite" label="邀请" path={INVITE_PAGE_PATH} tid="home.features.invite" />
  </div>
)

interface FeatureProps {
  icon: IconName
  label: string
  path: string
  /**
   * Test id of the button. FeatureTile also builds the id of its badge from it, such as
   * home.features.report-cards.count.
   */
  tid: string
}

/**
 * Equal flex shares with min-w-0 keep the cards of a row the same width, whatever their labels.
 * The label's negative margin takes back the gap before the chevron, which leaves it a little more
 * room before it wraps.
 */
const EntryCard = ({ icon, label, path, tid }: FeatureProps) => (
  <button
    type="button"
    className="flex min-w-0 flex-1 items-center gap-8 tv-glass-card rounded-12 p-10 font-keben text-16 text-ink"
    onClick={() => routeNavigator.push(path)}
    {...testIdProps(tid)}
  >
    <span className="flex size-28 shrink-0 items-center justify-center rounded-8 bg-report-tile-grad">
      <Icon name={icon} color="ochre" size={18} strokeWidth={1.9} />
    </span>
    <span className="-mr-8 min-w-0 flex-1 text-balance text-left">{label}</span>
    <Icon name="chevron-right" color="ink-ghost" size={14} />
  </button>
)

/** The label stands in the middle, but never under the count. */
const FeatureTile = ({ icon, label, path, tid, count }: FeatureProps & { count?: number | null }) => (
  <button
    type="button"
    className="relative flex min-h-40 min-w-0 flex-1 items-center overflow-hidden rounded-12 bg-ink-warm-06 font-keben text-15 text-ink before:flex-1 after:min-w-18 after:flex-1"
    onClick={() => routeNavigator.push(path)}
    {...testIdProps(tid)}
  >
    <Icon name={icon} color="ochre" size={16} strokeWidth={1.9} className="mr-6 shrink-0" />
    {label}
    {count ? (
      <span
        className="absolute top-0 right-0 min-w-18 rounded-bl-6 bg-ink/30 pr-6 pl-5 text-center font-semibold font-ui text-10 text-white leading-[calc(14*var(--spacing))]"
        {...testIdProps(`${tid}.count`)}
      >
        {count}
      </span>
    ) : null}
  </button>
)
