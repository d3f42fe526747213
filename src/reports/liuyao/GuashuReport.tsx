/*
 * Lays out a finished hexagram reading as one sheet, from the question and the cast through
 * interpretation, trend and lines to the classical judgment. It only renders: the data arrives
 * already checked, and the sentences about cast, places and moving line are built by helpers from
 * the primary hexagram. Those sentences pass through bindBlanks, which turns each plain space into
 * a no-break one. Texts that may be missing either get a substitute line or drop out along with
 * their box.
 */
import { Phrases } from '@/ui/Phrases.tsx'
import {
  ReportSheet,
  SheetBox,
  SheetFooter,
  SheetMark,
  SheetParagraph,
  SheetSection,
  SheetSubject,
  SheetTitle,
} from '../kit/ReportSheet.tsx'
import type { GuashuReportData } from './GuashuReportData.ts'
import { HexagramBoard } from './HexagramBoard.tsx'
import { castMethodText, divinationTimeText, movingLineSentence, shiYingText } from './hexagramSentences.ts'

/**
 * The classes below read --sheet-school and --sheet-dashes, names that match keys in this table,
 * so rename them together. The translucent entries share one red and differ only in alpha, which
 * lets the paper show through.
 */
const INKS = {
  frame: 'rgba(193,73,53,0.26)',
  subject: 'rgba(193,73,53,0.06)',
  'subject-line': 'rgba(193,73,53,0.26)',
  tint: 'rgba(193,73,53,0.06)',
  'tint-line': 'rgba(193,73,53,0.24)',
  dashes: 'rgba(193,73,53,0.22)',
  school: '#a69b8f',
  dice: '#8a7857',
  bar: '#3d2b1f',
  rule: '#f0e8d0',
  place: '#5a4a32',
  self: '#1f7a4d',
  other: '#1f5a7a',
}

/**
 * Expects data as guashuReportFromArtifact returns it: a primary hexagram with six lines and its
 * places within 1 to 6. Nothing is checked again here.
 */
export function GuashuReport({ data }: { data: GuashuReportData }) {
  // The two pairs of texts are treated differently when absent. A missing classical text is
  // replaced by a note in brackets, since its heading would otherwise stand over nothing; a
  // missing modern version is simply left out. The ?? works because the reader turns blank texts
  // into undefined.
  const { primary, primaryText, jingwenQiyan } = data
  // An empty heGuan is falsy and React renders an empty string as nothing, so its box vanishes
  // without a trace.
  return (
    <ReportSheet tid="guashu.report" inks={INKS}>
      <header className="text-center">
        <SheetTitle>栖岩解象报告</SheetTitle>
        <p className="mt-8 font-brush text-14 text-(color:--sheet-school)">栖 岩 流 派</p>
        <QuestionCard question={data.question} time={divinationTimeText(data.generatedAt)} />
      </header>

      <SheetSection title="立 象">
        <SheetParagraph>
          {bindBlanks(castMethodText(primary))}
          <span className="block">
            上<SheetMark>{primary.up}</SheetMark>下<SheetMark>{primary.lo}</SheetMark>，是为「
            <SheetMark>{primary.name}</SheetMark>」。
          </span>
        </SheetParagraph>
        <HexagramBoard hexagram={primary} />
      </SheetSection>

      <SheetSection title="开篇 · 卦主其事">
        {data.jieGua.map((paragraph, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a report's paragraphs keep their order
          <SheetParagraph key={index}>{paragraph}</SheetParagraph>
        ))}
        {data.heGuan && (
          <SheetBox label="一 言 以 断">
            <p className="text-balance text-center font-brush text-18 text-cinnabar-d leading-[1.75]">
              <Phrases>{data.heGuan}</Phrases>
            </p>
          </SheetBox>
        )}
      </SheetSection>

      <SheetSection title="大 体">
        <SheetParagraph>{primary.trendText}</SheetParagraph>
        {data.daTiConditional && (
          <SheetBox label="此 势 看 抉 择">
            <SheetParagraph>{data.daTiConditional}</SheetParagraph>
          </SheetBox>
        )}
      </SheetSection>

      <SheetSection title="世 应">
        <SheetParagraph>{bindBlanks(shiYingText(primary))}</SheetParagraph>
      </SheetSection>

      <SheetSection title="动 爻">
        <SheetParagraph>{bindBlanks(movingLineSentence(primary))}</SheetParagraph>
        <div className="rounded-12 border border-hair bg-paper-card px-16 py-14">
          <p className="select-none text-12 text-ink-faint">动爻爻辞</p>
          <p className="tv-prose mt-6 font-brush text-17 text-cinnabar leading-[1.75]">
            {primaryText.movingLineText ?? '（此爻爻辞暂缺）'}
          </p>
          {jingwenQiyan.movingLine && (
            <div className="mt-8">
              <SheetParagraph>{jingwenQiyan.movingLine}</SheetParagraph>
            </div>
          )}
        </div>
      </SheetSection>

      <SheetSection title="卦 辞">
        <p className="tv-prose font-brush text-17 leading-[1.75]">
          {primaryText.judgment ?? '（此卦卦辞暂缺）'}
        </p>
        {jingwenQiyan.judgment && <SheetParagraph>{jingwenQiyan.judgment}</SheetParagraph>}
      </SheetSection>

      <SheetFooter house="鹤 石 道 馆 · 栖 岩 六 爻" pillTid="guashu.ai-notice" />
    </ReportSheet>
  )
}

/** A number or a place never leaves the word it belongs to. */
const bindBlanks = (sentence: string) => sentence.replaceAll(' ', '\u00a0')

/**
 * Uses || rather than ??, because a missing question or time may arrive as an empty string, and
 * that too should become a dash. The gap before the time is a full-width space, as wide as one
 * Chinese character.
 */
const QuestionCard = ({ question, time }: { question: string; time: string }) => (
  <SheetSubject>
    <p className="select-none text-12 text-cinnabar">所 问</p>
    <p className="tv-prose mt-6 text-17 leading-[1.65]">{question || '—'}</p>
    <p className="mt-12 border-(--sheet-dashes) border-t border-dashed pt-10 text-12 text-ink-faint tabular-nums">
      <span className="text-ink-soft">占时</span>
      {`\u3000${time || '—'}`}
    </p>
  </SheetSubject>
)
