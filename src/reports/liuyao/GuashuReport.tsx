import type { ReactNode } from 'react'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { AiLabelPill } from '../kit/AiLabelPill.tsx'
import { mistHillsBackground } from '../kit/scenery.ts'
import { useThemeColor } from '../kit/useThemeColor.ts'
import type { GuashuReportData } from './GuashuReportData.ts'
import { guashuInks } from './guashuInks.ts'
import { HexagramBoard } from './HexagramBoard.tsx'
import { castMethodText, divinationTimeText, movingLineSentence, shiYingText } from './hexagramSentences.ts'

/** One hexagram report as a single sheet, in the manner of a printed page. */
export function GuashuReport({ data }: { data: GuashuReportData }) {
  const remap = useThemeColor()
  const { primary, primaryText, jingwenQiyan } = data
  return (
    <article
      className="tv-report-selectable relative min-h-dvh-safe overflow-clip bg-surface-app font-body text-ink"
      style={guashuInks(remap)}
      {...testIdProps('guashu.report')}
    >
      <div
        className="pointer-events-none absolute inset-x-0 bottom-0 h-160 bg-size-[100%_100%] opacity-50"
        style={{ backgroundImage: mistHillsBackground(remap) }}
      />
      <div className="pointer-events-none absolute inset-10 border border-(--gua-frame)" />

      <div className="relative flex flex-col gap-40 px-28 pt-[calc(env(safe-area-inset-top,0px)+4.75rem)] pb-56">
        <header className="text-center">
          <h1 className="pl-[0.16em] font-brush text-30 text-cinnabar-d leading-[1.35] tracking-[0.16em]">
            栖岩解象报告
          </h1>
          <p className="mt-8 font-brush text-14 text-(color:--gua-school)">栖 岩 流 派</p>
          <QuestionCard question={data.question} time={divinationTimeText(data.generatedAt)} />
        </header>

        <Section title="立 象">
          <GuashuParagraph>
            {bindBlanks(castMethodText(primary))}
            <span className="block">
              上<Mark>{primary.up}</Mark>下<Mark>{primary.lo}</Mark>，是为「<Mark>{primary.name}</Mark>」。
            </span>
          </GuashuParagraph>
          <HexagramBoard hexagram={primary} />
        </Section>

        <Section title="开篇 · 卦主其事">
          {data.jieGua.map((paragraph, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a report's paragraphs keep their order
            <GuashuParagraph key={index}>{paragraph}</GuashuParagraph>
          ))}
          {data.heGuan && (
            <TintedCard label="一 言 以 断">
              <p className="text-balance text-center font-brush text-18 text-cinnabar-d leading-[1.75]">
                <Phrases>{data.heGuan}</Phrases>
              </p>
            </TintedCard>
          )}
        </Section>

        <Section title="大 体">
          <GuashuParagraph>{primary.trendText}</GuashuParagraph>
          {data.daTiConditional && (
            <TintedCard label="此 势 看 抉 择">
              <GuashuParagraph>{data.daTiConditional}</GuashuParagraph>
            </TintedCard>
          )}
        </Section>

        <Section title="世 应">
          <GuashuParagraph>{bindBlanks(shiYingText(primary))}</GuashuParagraph>
        </Section>

        <Section title="动 爻">
          <GuashuParagraph>{bindBlanks(movingLineSentence(primary))}</GuashuParagraph>
          <div className="rounded-12 border border-hair bg-paper-card px-16 py-14">
            <p className="select-none text-12 text-ink-faint">动爻爻辞</p>
            <p className="tv-prose mt-6 font-brush text-17 text-cinnabar leading-[1.75]">
              {primaryText.movingLineText ?? '（此爻爻辞暂缺）'}
            </p>
            {jingwenQiyan.movingLine && (
              <div className="mt-8">
                <GuashuParagraph>{jingwenQiyan.movingLine}</GuashuParagraph>
              </div>
            )}
          </div>
        </Section>

        <Section title="卦 辞">
          <p className="tv-prose font-brush text-17 leading-[1.75]">
            {primaryText.judgment ?? '（此卦卦辞暂缺）'}
          </p>
          {jingwenQiyan.judgment && <GuashuParagraph>{jingwenQiyan.judgment}</GuashuParagraph>}
        </Section>

        <footer className="flex flex-col gap-14 border-hair border-t pt-24 text-center">
          <p className="font-brush text-14 text-ink-faint">鹤 石 道 馆 · 栖 岩 六 爻</p>
          <AiLabelPill tid="guashu.ai-notice" />
        </footer>
      </div>
    </article>
  )
}

/** A number or a place never leaves the word it belongs to. */
const bindBlanks = (sentence: string) => sentence.replaceAll(' ', '\u00a0')

const QuestionCard = ({ question, time }: { question: string; time: string }) => (
  <div className="relative mt-28 overflow-clip rounded-12 border border-(--gua-frame) bg-(--gua-tint) py-16 pr-16 pl-20 text-left">
    <span className="absolute inset-y-0 left-0 w-4 bg-cinnabar" />
    <p className="select-none text-12 text-cinnabar">所 问</p>
    <p className="tv-prose mt-6 text-17 leading-[1.65]">{question || '—'}</p>
    <p className="mt-12 border-(--gua-dashes) border-t border-dashed pt-10 text-12 text-ink-faint tabular-nums">
      <span className="text-ink-soft">占时</span>
      {`\u3000${time || '—'}`}
    </p>
  </div>
)

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="flex flex-col gap-14">
    <h2 className="flex select-none items-center gap-10 font-brush text-20 text-cinnabar-d leading-[1.4]">
      <span className="mx-1 size-7 rotate-45 bg-cinnabar" />
      {title}
    </h2>
    {children}
  </section>
)

const GuashuParagraph = ({ children }: { children: ReactNode }) => (
  <p className="tv-prose text-15.5 leading-[1.9]">{children}</p>
)

const TintedCard = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="rounded-12 border border-(--gua-card-line) bg-(--gua-tint) px-16 py-16">
    <p className="mb-8 select-none text-center text-12 text-cinnabar">{label}</p>
    {children}
  </div>
)

const Mark = ({ children }: { children: string }) => (
  <span className="font-semibold text-cinnabar">{children}</span>
)
