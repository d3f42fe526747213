/*
 * Puts the home page together from its sections and starts what concerns it as a whole: the invite
 * message for sharing, the restoring of the scroll position and `useFreshHome`. The sections get
 * no props from here, so they can be moved without passing data along. What is exported is the
 * wrapped page.
 */
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { TabBar } from '@/ui/frame/TabBar.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { HomeScenery } from './day/HomeScenery.tsx'
import { SanjiePanel } from './day/SanjiePanel.tsx'
import { GrowthSection } from './growth/GrowthSection.tsx'
import { HomeBackground } from './HomeBackground.tsx'
import { HomeMenu } from './HomeMenu.tsx'
import { ContactsSection } from './records/ContactsSection.tsx'
import { HomeEntries, HomeFeatures } from './records/HomeFeatures.tsx'
import { LatestReports } from './records/LatestReports.tsx'
import { SignupGift } from './SignupGift.tsx'
import { HomeTopics } from './topics/HomeTopics.tsx'
import { useFreshHome } from './useFreshHome.ts'
import { usePageScrollRestore } from './usePageScrollRestore.ts'
import './home.css'

/** The user's day. */
function HomePage() {
  useInviteShareMessage()
  usePageScrollRestore('home')
  useFreshHome()
  // The background is positioned, so the column needs its `relative` and its later place to be
  // painted above it. The column's top padding is the larger of two: with an inset of 59px it's at
  // least 71px.
  return (
    <main className="relative min-h-dvh-safe overflow-clip bg-surface-app" {...testIdProps('home.page')}>
      <HomeBackground />
      <SignupGift />
      <div className="relative mx-auto flex max-w-528 flex-col gap-24 px-24 pt-[max(56*var(--spacing),env(safe-area-inset-top,0px)+12px)] pb-[calc(env(safe-area-inset-bottom,0px)+118*var(--spacing))]">
        <HomeMenu />
        <HomeScenery />
        <HomeTopics />
        <div className="flex flex-col gap-8">
          <SanjiePanel />
          <HomeEntries />
          <HomeFeatures />
        </div>
        <LatestReports />
        <ContactsSection />
        <GrowthSection />
      </div>
      <TabBar active="home" />
    </main>
  )
}

export default wrapPage(withLoginRequired(HomePage, HOME_PAGE_PATH))
