/*
 * Lays out a name reading as a single sheet: the subject, the hexagram, the meaning of the
 * characters, the personality, the present fortune, the closing pointers and a footer.
 * CemingReport takes everything from one data object and leaves out parts that have no content.
 * SubjectBar and HexagramPill get the whole object and pick their own fields, while Table and
 * TableRow give the fortune and pointer sections a common look. Nothing here keeps state, so the
 * same data gives the same sheet.
 */
import type { ReactNode } from 'react'
import { genderGlyph } from '@/shared/birth/birthText.ts'
import { classNames } from '@/ui/classNames.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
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
import type { CemingReportData } from './CemingReportData.ts'
import { HexDiagram } from './HexDiagram.tsx'

/**
 * Tints of one red in different strengths, handed to ReportSheet as a set. The keys
 * character-line, dashes, row-line and caution recur in the --sheet- variables of the class names
 * below, so a key must be renamed in both places.
 */
const INKS = {
  frame: 'rgba(193,73,53,0.24)',
  subject: 'rgba(193,73,53,0.05)',
  'subject-line': 'rgba(193,73,53,0.26)',
  tint: 'rgba(193,73,53,0.06)',
  'tint-line': 'rgba(193,73,53,0.22)',
  dashes: 'rgba(193,73,53,0.22)',
  'character-line': 'rgba(193,73,53,0.16)',
  'row-line': 'rgba(193,73,53,0.10)',
  caution: 'rgba(193,73,53,0.05)',
}

/**
 * The section on characters appears if there are meanings or a summary; with a summary alone, its
 * empty list is hidden by CSS. The pointers need their object, and a report without a diagram gets
 * the pill instead. The hexagram, personality and fortune sections keep their headings even when
 * their optional content is missing. In the personality gloss, empty parts are filtered out before
 * joining, so a missing handle leaves no loose separator.
 */
export function CemingReport({ data }: { data: CemingReportData }) {
  // Both lists are read for their length and must be arrays, even if empty. handle may be missing.
  // age is compared with null rather than tested for truth, so an age of 0 would still be shown.
  const { hexName, charMeanings, charSummary, handle, age, fortuneTopics, pointers } = data
  return (
    <ReportSheet tid="name-report" inks={INKS}>
      <header>
        <SheetTitle tid="name-report-title">解名报告</SheetTitle>
        <SubjectBar data={data} />
      </header>

      <SheetSection title="卦 象" gloss="名字成卦" tid="name-report-hexsection">
        <SheetParagraph>
          名字笔画定<SheetMark>本命卦</SheetMark>，年岁每十年变一<SheetMark>中爻</SheetMark>
          ；本命在上、变在下，上下合成一卦。
        </SheetParagraph>
        {data.hexDiagram ? <HexDiagram model={data.hexDiagram} /> : <HexagramPill data={data} />}
        {data.jiafaNote && (
          <SheetBox label="家 法 注" tid="name-report-jiafa">
            <p className="tv-prose text-14 text-ink-soft leading-[1.85]">{data.jiafaNote}</p>
          </SheetBox>
        )}
      </SheetSection>

      {(charMeanings.length > 0 || charSummary) && (
        <SheetSection title="名 字 字 义" tid="name-report-charmeanings">
          <div className="empty:hidden">
            {charMeanings.map(({ ch, meaning }, place) => (
              <div
                // biome-ignore lint/suspicious/noArrayIndexKey: a name can hold a character twice
                key={place}
                className="flex items-baseline gap-12 border-(--sheet-character-line) border-dashed py-10 not-first:border-t first:pt-0 last:pb-0"
                {...testIdProps(`name-report-char-${ch}`)}
              >
                <span className="w-32 shrink-0 font-brush text-26 text-cinnabar-d leading-none">{ch}</span>
                <p className="tv-prose text-start text-15.5 leading-[1.75]">{meaning}</p>
              </div>
            ))}
          </div>
          {charSummary && <SheetParagraph>{charSummary}</SheetParagraph>}
        </SheetSection>
      )}

      <SheetSection
        title="性 格"
        gloss={[`本命${data.benKey}`, handle?.name].filter(Boolean).join(' · ')}
        tid="name-report-personality"
      >
        <p
          className="text-balance font-brush text-18 text-cinnabar-d leading-[1.75] empty:hidden"
          {...testIdProps('name-report-quote')}
        >
          <Phrases>{data.personalityQuote}</Phrases>
        </p>
        {data.personality.map((paragraph, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a report's paragraphs keep their order
          <SheetParagraph key={index}>{paragraph}</SheetParagraph>
        ))}
      </SheetSection>

      <SheetSection
        title="当 下 运 势"
        gloss={age === null ? hexName : `${hexName} · ${age} 岁`}
        tid="name-report-fortune"
      >
        {data.fortuneIntro && <SheetParagraph>{data.fortuneIntro}</SheetParagraph>}
        {fortuneTopics.length > 0 && (
          <Table>
            {fortuneTopics.map(({ key, label, quote, detail }, place) => (
              <TableRow
                // biome-ignore lint/suspicious/noArrayIndexKey: a report can have two rows of one topic
                key={place}
                label={label}
                isCaution={key === 'caution'}
                tid={`name-report-fortune-${key}`}
              >
                <p
                  className="mb-4 font-brush text-16 leading-[1.6]"
                  {...testIdProps(`name-report-fortune-quote-${key}`)}
                >
                  {quote}
                </p>
                {detail}
              </TableRow>
            ))}
          </Table>
        )}
      </SheetSection>

      {pointers && (
        <SheetSection title="点 拨" tid="name-report-pointers">
          <Table>
            <TableRow label="扬长">{pointers.strength}</TableRow>
            <TableRow label="避短">{pointers.weakness}</TableRow>
            <TableRow label="这一程">{pointers.thisPhase}</TableRow>
          </Table>
        </SheetSection>
      )}

      <SheetFooter tid="name-report-foot" house="鹤 石 道 馆 · 易 经 解 名" pillTid="ceming.ai-notice" />
    </ReportSheet>
  )
}

/**
 * Puts the name on the left and, behind a dashed line, what is known of the person and the time of
 * measuring. The block with that line is dropped when gender, age and time are all missing. The
 * dot between gender and age needs both of them, so either can stand alone.
 */
function SubjectBar({ data: { name, gender, age, measuredAt } }: { data: CemingReportData }) {
  // Tests for null, so that an age of 0 counts as known.
  const hasMeta = gender !== null || age !== null
  return (
    <SheetSubject tid="name-report-subjectbar">
      <div className="flex items-center gap-16">
        <p className="text-balance font-brush text-26 leading-[1.4]" {...testIdProps('name-report-name')}>
          {name}
        </p>
        {(hasMeta || measuredAt) && (
          <div className="flex-1 border-(--sheet-dashes) border-l border-dashed pl-16 tabular-nums">
            {hasMeta && (
              <p className="text-14 text-ink-soft" {...testIdProps('name-report-meta')}>
                {gender && <SheetMark>{genderGlyph({ gender })}</SheetMark>}
                {gender && age !== null && ' · '}
                {age !== null && (
                  <>
                    <SheetMark>{age}</SheetMark>岁<span className="whitespace-nowrap">（立春年龄）</span>
                  </>
                )}
              </p>
            )}
            {measuredAt && (
              <p
                className="mt-4 whitespace-nowrap text-12 text-ink-faint"
                {...testIdProps('name-report-measured')}
              >
                测于 {measuredAt}
              </p>
            )}
          </div>
        )}
      </div>
    </SheetSubject>
  )
}

/** For a report without its diagram. */
const HexagramPill = ({ data: { benKey, bianKey, hexName, trendTag } }: { data: CemingReportData }) => (
  <p
    className="self-center rounded-full border border-hair bg-paper-card px-18 py-8 text-center text-14"
    {...testIdProps('name-report-gua')}
  >
    {`本命「${benKey}」· 变「${bianKey}」→「${hexName}」${trendTag && ` · ${trendTag}`}`}
  </p>
)

/**
 * A description list, because TableRow supplies matching dt and dd elements. Clipping the overflow
 * keeps a tinted first or last row inside the rounded corners.
 */
const Table = ({ children }: { children: ReactNode }) => (
  <dl className="overflow-clip rounded-12 border border-hair bg-paper-card">{children}</dl>
)

interface TableRowProps {
  label: string
  /**
   * Tints the row's background; the fortune table sets it for the topic whose key is caution.
   */
  isCaution?: boolean
  /**
   * Without it the row gets no test id, as spreading undefined adds no props. The pointer rows
   * leave it out.
   */
  tid?: string
  /**
   * Goes into the dd element; a fortune row passes a quote paragraph followed by the detail.
   */
  children: ReactNode
}

/**
 * HTML allows a div around dt and dd inside a dl. Each row but the first draws its own top line,
 * which works only while the rows are direct children of one Table; a wrapper around each row
 * would make every one of them a first child and remove the lines.
 */
const TableRow = ({ label, isCaution, tid, children }: TableRowProps) => (
  <div
    className={classNames(
      'flex gap-12 border-(--sheet-row-line) px-14 py-12 not-first:border-t',
      isCaution && 'bg-(--sheet-caution)',
    )}
    {...(tid && testIdProps(tid))}
  >
    <dt className="w-50 shrink-0 select-none font-brush text-16 text-cinnabar-d leading-[1.6]">{label}</dt>
    <dd className="tv-prose min-w-0 flex-1 text-start text-14 text-ink-soft leading-[1.75]">{children}</dd>
  </div>
)
