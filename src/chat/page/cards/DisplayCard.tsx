/*
 * Turns one chat card into the component that draws it, and decides whether and where a tap leads.
 * DisplayCard reads the card's content and, unless it fills the screen, the address of its report,
 * then folds lock state and tap handler into one `shown` object. CardView picks the view by
 * content kind and hands `shown` on to the recap cards. A tap pushes the address at once, unless
 * the card is locked and the caller has asked to handle that. CardView is drawn inside an
 * ErrorGuard, so a view that throws gives way to a notice.
 */
import { quietApiClient } from '@/api/apiClient.ts'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { ErrorGuard } from '@/pagestack/ErrorGuard.tsx'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { formatBirthSummary } from '@/shared/birth/birthText.ts'
import {
  GUANXIANG_SKILL_ID,
  guanxiangBranchOfNarrative,
  guanxiangReportTitle,
} from '@/shared/reports/reportTypes.ts'
import type { PlainObject } from '@/shared/values.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { CardNotice } from './CardNotice.tsx'
import { type CardContent, readCardContent } from './readCardContent.ts'
import { BaziChartCard, BaziChartSheet } from './recaps/BaziChartCard.tsx'
import { GuaCard } from './recaps/GuaCard.tsx'
import { GuanxiangReportCard } from './recaps/GuanxiangReportCard.tsx'
import { HepanRecapCard } from './recaps/HepanRecapCard.tsx'
import { NameRecapCard } from './recaps/NameRecapCard.tsx'
import { type RecapCardProps, RecapFrame } from './recaps/RecapFrame.tsx'
import { ZeshiRecapCard } from './recaps/ZeshiRecapCard.tsx'
import { type ChatAddress, cardReportKey, reportAddress } from './reportAddress.ts'
import { deliverableCardMeta } from './reportCardPayloads.ts'

/**
 * Handed to the caller in place of a navigation. The caller decides when, and whether, to call
 * `navigate`, which pushes the address worked out for the card at that render.
 */
export interface LockedReport {
  artifactId: string
  navigate(): void
}

interface DisplayCardProps {
  card: ChatCard
  /** A card over the whole screen opens nothing. */
  mode?: 'card' | 'fullscreen'
  place?: ChatAddress
  onLockedOpen?: (report: LockedReport) => void
  unlockingId?: string
}

/** What the master has made: a chart, a hexagram, or the gist of a report. A tap opens the report. */
export function DisplayCard({
  card,
  mode = 'card',
  place = {},
  onLockedOpen,
  unlockingId,
}: DisplayCardProps) {
  const content = readCardContent(card)
  const key = cardReportKey(card)
  const address = mode === 'card' ? reportAddress(card, content, place) : null

  function open() {
    if (!address) return
    const navigate = () => routeNavigator.push(address)
    // All three must hold before the caller takes over: a locked key, an artifact id to unlock by,
    // and a handler. A locked card that lacks one of the other two navigates straight away.
    if (key?.locked && key.artifactId && onLockedOpen) onLockedOpen({ artifactId: key.artifactId, navigate })
    else navigate()
  }

  // Without the check on `unlockingId`, a card with no artifact id would count as unlocking while
  // nothing is being unlocked, since undefined equals undefined. `onOpen` is there only when an
  // address is, and CardView's plain case relies on that.
  const shown = {
    locked: key?.locked === true,
    isUnlocking: Boolean(unlockingId) && key?.artifactId === unlockingId,
    ...(address && { onOpen: open }),
  }
  return (
    <ErrorGuard fallback={<CardNotice>这张卡片暂时看不了</CardNotice>}>
      <CardView card={card} content={content} mode={mode} shown={shown} />
    </ErrorGuard>
  )
}

interface CardViewProps {
  card: ChatCard
  content: CardContent
  mode: 'card' | 'fullscreen'
  shown: RecapCardProps
}

function CardView({ card, content, mode, shown }: CardViewProps) {
  switch (content.kind) {
    case 'none':
      return null
    case 'hexagram':
      return <GuaCard {...content.data} {...shown} />
    case 'chart':
      return mode === 'card' ? (
        <ChartCard card={card} chart={content.data} shown={shown} />
      ) : (
        <BaziChartSheet chart={content.data} />
      )
    case 'name':
      return <NameRecapCard data={content.data} {...shown} />
    case 'match':
      return <HepanRecapCard data={content.data} {...shown} />
    case 'days':
      return <ZeshiRecapCard data={content.data} {...shown} />
    case 'photo':
      return <PhotoCard card={card} shown={shown} />
    case 'plain':
      // A report kind is not enough by itself. A finished birth report with neither chart nor
      // address has nothing to open, so it falls to the status card and reads 已完成.
      if (!content.reportKind || !shown.onOpen) return <StatusCard card={card} />
      return <RecapFrame kind={content.reportKind} tid={`chat.${content.reportKind}-report-cta`} {...shown} />
  }
}

/** A chart that opens a report says whose it is. */
function ChartCard({ card, chart, shown }: { card: ChatCard; chart: PlainObject; shown: RecapCardProps }) {
  const key = cardReportKey(card)
  const { data: profile } = useProfileMe(Boolean(key?.subjectId), quietApiClient)
  // Looks through the user and the contacts alike. Until the profile has arrived, or when nobody
  // in it matches, the header below uses the name stored in the card's key.
  const subject = profile && [profile.self, ...profile.contacts].find(one => one?.id === key?.subjectId)
  const recapHeader = key && { name: subject?.label ?? key.name, birth: formatBirthSummary(subject) }
  return <BaziChartCard chart={chart} recapHeader={recapHeader} {...shown} />
}

function PhotoCard({ card, shown }: { card: ChatCard; shown: RecapCardProps }) {
  const { bodyKind, cardSummary, subjectLabel } = deliverableCardMeta(card.payload)
  const branch = guanxiangBranchOfNarrative(bodyKind)
  return (
    <GuanxiangReportCard
      title={guanxiangReportTitle(GUANXIANG_SKILL_ID, bodyKind) ?? ''}
      typeLabel={branch && { face: '面相', palm: '手相' }[branch]}
      subjectLabel={subjectLabel ?? cardReportKey(card)?.name}
      cardSummary={cardSummary}
      {...shown}
    />
  )
}

/**
 * A status that isn't listed here reads 待触发, and so does a card without a status, because 'ready'
 * has no entry.
 */
const STATUS_LABELS: Readonly<Record<string, string>> = { running: '生成中', done: '已完成', error: '失败' }

/** For a card that can't be shown in any other way. */
const StatusCard = ({ card: { title, status = 'ready' } }: { card: ChatCard }) => (
  <CardNotice title={title}>{STATUS_LABELS[status] ?? '待触发'}</CardNotice>
)
