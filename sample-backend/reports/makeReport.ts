/*
 * Builds the stored reports out of readings and almanac results. The makers share one pattern:
 * framed supplies the id, time, status and access, then the maker adds the type, the computed
 * data, the body and mostly a short recap for the chat's card. Where a report follows a cast,
 * castArtifactId is taken out of the frame and kept as sourceArtifactId, which ties the report to
 * the card already shown. Nothing is saved here; the caller receives the finished object.
 */
import { newClientId } from '@/shared/clientId.ts'
import { mingshuArtifactId } from '@/shared/reports/mingshuArtifactId.ts'
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import type { Subject } from '@/shared/Subject.ts'
import { baziChart } from '../almanac/baziChart.ts'
import { type GoodDaysRequest, goodDays } from '../almanac/goodDays.ts'
import type { NameReading } from '../almanac/nameReading.ts'
import { localDay } from '../core/sampleTime.ts'
import { birthReading } from '../readings/birthReading.ts'
import { daysNarrative } from '../readings/daysNarrative.ts'
import { type PersonSeen, sectionedReading, structuredReading } from '../readings/faceReading.ts'
import { type Cast, castRecord, hexagramReading } from '../readings/hexagramReading.ts'
import { nameReport, nameSummary } from '../readings/nameReport.ts'
import { type PairingAsk, pairingReport } from '../readings/pairingReport.ts'
import { newCastId } from './castResults.ts'
import { framed, type ReportFrame, type StoredReport } from './StoredReport.ts'

const about = (subject: Subject) => ({ subjectId: subject.id, subjectLabel: subject.label })

export function makeBirthReport(subject: Subject, frame: ReportFrame): StoredReport {
  // The frame is spread last, so a subject given in it wins over the one derived from the person.
  // The base is kept in a variable because the reading below needs its generatedAt.
  const base = framed({ ...about(subject), ...frame })
  // One id serves twice: as reportId, and as the source of the artifactId that replaces the one
  // from framed.
  const reportId = newClientId()
  const chart = baziChart(subject)
  const { year, month, day, time, dayMaster } = chart
  const recap = { year, month, day, time, dayMaster, wuxingCount: chart.wuxingCount }
  return {
    ...base,
    artifactId: mingshuArtifactId(reportId),
    reportId,
    reportType: 'bazi',
    recomputed: chart,
    body: birthReading(chart, base.generatedAt),
    recap,
  }
}

/** The chat ties the report to the card of the cast that it was made from. */
type CastReportFrame = ReportFrame & { castArtifactId: string }

/**
 * The cast's id is separated from the frame because framed spreads whatever it is given, and the
 * id would end up as a stray field of the report.
 */
export function makeHexagramReport(cast: Cast, { castArtifactId, ...frame }: CastReportFrame): StoredReport {
  const record = castRecord(cast)
  return {
    ...framed(frame),
    reportType: 'liuyao',
    recomputed: record,
    body: hexagramReading(record),
    recap: hexagramArtifact(record, castArtifactId),
    sourceArtifactId: castArtifactId,
  }
}

/**
 * Shared by the ritual's cast card and the report's recap, so that both have the same shape; the
 * caller passes the same id to both.
 */
export const hexagramArtifact = (
  { question, primary }: ReturnType<typeof castRecord>,
  artifactId: string,
) => ({
  artifactId,
  skillName: 'skill.liuyao',
  question,
  primary,
})

export function makeNameReport(
  reading: NameReading,
  { castArtifactId, ...frame }: CastReportFrame,
): StoredReport {
  // The body is dated from the report's own time, not from the clock, so a frame with an earlier
  // generatedAt gives a reading for that earlier day.
  const base = framed(frame)
  return {
    ...base,
    reportType: 'ceming',
    recomputed: { soul: reading },
    body: nameReport(reading, localDay(Date.parse(base.generatedAt))),
    recap: nameSummary(reading),
    sourceArtifactId: castArtifactId,
  }
}

export function makePairingReport(ask: PairingAsk, frame: ReportFrame): StoredReport {
  const body = pairingReport(ask)
  const { relation, stage, aName, bName, zodA, zodB } = body
  // The recap keeps only what a card needs of each angle and drops the reasons and advice, which
  // stay in the body.
  const axes = body.axes.map(({ t, stars, low }) => ({ t, stars, low }))
  // Filed under the second person unless the frame names another subject, with both names in the
  // label.
  return {
    ...framed({ subjectId: ask.second.id, subjectLabel: `${aName} · ${bName}`, ...frame }),
    reportType: 'hepan',
    recomputed: { charts: body.charts },
    body,
    recap: { relation, stage, aName, bName, zodA, zodB, axes },
  }
}

/**
 * A caller without a cast card, such as the days ritual, may leave castArtifactId out; a new id is
 * then drawn.
 */
export function makeDaysReport(
  request: GoodDaysRequest,
  { castArtifactId = newCastId(), ...frame }: ReportFrame & Partial<CastReportFrame>,
): StoredReport {
  const rz = goodDays(request)
  const { from, to } = rz.win
  // Only the first hour of a day is shown. A day with an empty hours list gets neither hour nor
  // time, rather than undefined values.
  const recommendations = rz.recs.map(({ date, gz, hours, half, level }) => ({
    date,
    gz,
    ...(hours[0] && { hour: `${hours[0].hourZhi}时`, time: hours[0].time }),
    ...(half && { half }),
    level,
    line: `${gz}日，${level}`,
  }))
  return {
    ...framed(frame),
    reportType: 'zeshi',
    recomputed: { rz },
    bodyKind: 'narrative.zeshi-report',
    body: { rz, narrative: daysNarrative(rz) },
    recap: { event: rz.evKey, window: { from, to }, recommendations },
    sourceArtifactId: castArtifactId,
  }
}

export function makeFaceReport(
  { branch, form, person }: { branch: GuanxiangBranch; form: 'structured' | 'sections'; person: PersonSeen },
  frame: ReportFrame,
): StoredReport {
  // The sections form does not use the person for its text, though the person's label still goes
  // on the report.
  const body = form === 'structured' ? structuredReading(branch, person) : sectionedReading(branch)
  return {
    ...framed({ subjectLabel: person.label, ...frame }),
    reportType: 'guanxiang',
    recomputed: { branch },
    bodyKind: `narrative.guanxiang.${branch}`,
    body,
    cardSummary: body.cardSummary,
  }
}
