import { BaziChartCard } from '@/chat/page/cards/recaps/BaziChartCard.tsx'
import { GuanxiangReportCard } from '@/chat/page/cards/recaps/GuanxiangReportCard.tsx'
import { HepanRecapCard } from '@/chat/page/cards/recaps/HepanRecapCard.tsx'
import { NameRecapCard } from '@/chat/page/cards/recaps/NameRecapCard.tsx'
import { ZeshiRecapCard } from '@/chat/page/cards/recaps/ZeshiRecapCard.tsx'
import { notifier } from '@/platform/notifier.ts'
import { Example } from '../Example.tsx'

const open = () => notifier.toast('open')
const CHART = {
  year: { gan: '庚', zhi: '午' },
  month: { gan: '癸', zhi: '未' },
  day: { gan: '丙', zhi: '子' },
  time: { gan: '甲', zhi: '午' },
}
const NAME = {
  name: '林见山',
  benKey: '兑',
  bianKey: '震',
  hexName: '泽雷随',
  trendTag: '顺时',
  toneImg: '泽',
  toneTone: '和悦',
  dong: 2 as const,
  lines: [1, 0, 0, 1, 1, 0],
}
const MATCH = {
  relation: 'partner' as const,
  stage: 'before' as const,
  aName: '我',
  bName: '欧阳司空见惯',
  axes: ['志向相合', '分工默契', '钱财往来'].map((t, index) => ({ t, stars: 4 - index, low: index === 2 })),
}
const DAY = { line: '宜动', week: '四', gz: '甲子', timeText: '吉时 · 巳时' }

/** The gist of each report, as the chat shows it. */
export const ReportRecaps = () => (
  <div className="flex max-w-260 flex-col gap-24">
    <Example label="birth chart: with its report · just cast">
      <BaziChartCard
        chart={CHART}
        recapHeader={{ name: '妈妈', birth: '阴历 1962.闰4.18 时辰待补' }}
        onOpen={open}
      />
      <BaziChartCard chart={CHART} />
    </Example>
    <Example label="name: locked · without its hexagram">
      <NameRecapCard data={NAME} locked onOpen={open} />
      <NameRecapCard data={{ ...NAME, lines: [], toneImg: '', trendTag: '' }} onOpen={open} />
    </Example>
    <Example label="match: a long name and a weak side">
      <HepanRecapCard data={MATCH} onOpen={open} />
    </Example>
    <Example label="good days: with and without levels · none">
      <ZeshiRecapCard
        data={{
          event: '搬家',
          windowText: '3月1日—3月31日',
          recommendations: [
            { ...DAY, date: 'a', dayText: '3/5', level: '上吉' },
            { ...DAY, date: 'b', dayText: '3/17', level: '吉' },
            { date: 'c', dayText: '3/28', week: '六', line: '宜静' },
          ],
        }}
        onOpen={open}
      />
      <ZeshiRecapCard data={{ event: '领证', recommendations: [] }} onOpen={open} />
    </Example>
    <Example label="face: locked">
      <GuanxiangReportCard
        title="面相报告"
        typeLabel="面相"
        subjectLabel="林见山"
        cardSummary="眉目定、三停匀：稳中有进的面相。"
        locked
        onOpen={open}
      />
    </Example>
  </div>
)
