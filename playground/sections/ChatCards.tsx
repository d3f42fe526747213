/*
 * Shows the hexagram card, the foot of a report card and the answer chips in their various states.
 * Taps only raise a toast, so nothing is opened, unlocked or sent.
 */
import { ChoiceChip } from '@/chat/page/cards/ChoiceChip.tsx'
import { ReportCardFoot } from '@/chat/page/cards/ReportCardFoot.tsx'
import { GuaCard } from '@/chat/page/cards/recaps/GuaCard.tsx'
import { notifier } from '@/platform/notifier.ts'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { Example } from '../Example.tsx'

/**
 * The lines run from the bottom up, with 1 for an unbroken one: 0, 0, 1 is 艮, the lower half, and
 * 0, 1, 1 is 巽, the upper. Lines and names have to be changed together.
 */
const GUA = {
  lines: [0, 0, 1, 0, 1, 1],
  name: '风山渐',
  judge: '女归吉，利贞',
  up: '巽',
  lo: '艮',
  upWx: '木',
  loWx: '土',
}

/** The pieces that the chat's cards are made of. */
export const ChatCards = () => (
  <div className="flex max-w-260 flex-col gap-24">
    <Example label="hexagram: with its report · locked · alone">
      <GuaCard
        {...GUA}
        dong={1}
        trendText="山上有木，渐渐长成。事情在往好处走，只是不能催。"
        onOpen={() => notifier.toast('open')}
      />
      <GuaCard {...GUA} dong={4} locked onOpen={() => notifier.toast('unlock')} />
      <GuaCard lines={GUA.lines} name={GUA.name} judge={GUA.judge} />
    </Example>
    <Example label="a plain link to a report">
      <PaperCard>
        <ReportCardFoot kind="mingshu" divider={false} />
      </PaperCard>
    </Example>
    <Example label="answers to choose from: picked · too long for its row">
      <ChoiceChip label="妈妈" selected onClick={() => notifier.toast('picked')} />
      <ChoiceChip label="老家隔壁院子里从小看着我长大的王阿姨" onClick={() => notifier.toast('other')} />
    </Example>
  </div>
)
