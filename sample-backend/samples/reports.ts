/*
 * Creates the stored reports of a furnished account, spread over the last two months and two
 * conversations. seedReports first sets up frames that say where and when a report was made and
 * whether it is locked, then small helpers pass a frame and the subject's data to the report
 * makers. All dates are relative to today, so the samples don't age. The main and family
 * conversation ids decide which reports later get a card in the main chat.
 */
import type { Subject } from '@/shared/Subject.ts'
import { ageOn, birthMoment } from '../almanac/fourPillars.ts'
import type { GoodDaysRequest } from '../almanac/goodDays.ts'
import { nameReading } from '../almanac/nameReading.ts'
import type { Account } from '../core/Account.ts'
import { dayAhead, daysAgo, localDay } from '../core/sampleTime.ts'
import type { Cast } from '../readings/hexagramReading.ts'
import { newCastId } from '../reports/castResults.ts'
import {
  makeBirthReport,
  makeDaysReport,
  makeFaceReport,
  makeHexagramReport,
  makeNameReport,
  makePairingReport,
} from '../reports/makeReport.ts'
import type { ReportFrame, StoredReport } from '../reports/StoredReport.ts'
import { FAMILY_CONVERSATION_ID, MAIN_CONVERSATION_ID } from './conversations.ts'

/**
 * satisfies checks each entry against Cast but keeps the keys, so a misspelt CASTS.jbo fails to
 * compile. Every entry has six lines, and shiNum and dongNum stay within 1 to 6.
 */
const CASTS = {
  job: { question: '这次换工作，能不能成？', lines: [0, 0, 1, 0, 1, 1], shiNum: 3, dongNum: 2 },
  quarrel: { question: '和知微的误会，什么时候能解开？', lines: [1, 1, 0, 0, 0, 1], shiNum: 2, dongNum: 5 },
  shop: { question: '和周砚合伙开店，合适吗？', lines: [1, 0, 1, 1, 1, 1], shiNum: 4, dongNum: 1 },
  back: { question: '妈妈的腰，多久能好？', lines: [0, 1, 0, 0, 0, 1], shiNum: 1, dongNum: 4 },
  exam: { question: '今年的资格考试，能不能过？', lines: [1, 0, 0, 1, 1, 0], shiNum: 5, dongNum: 3 },
  journey: { question: '下个月去北方，路上顺利吗？', lines: [0, 0, 0, 1, 0, 1], shiNum: 6, dongNum: 6 },
  cat: { question: '走丢的猫，还找得回来吗？', lines: [1, 1, 0, 1, 0, 0], shiNum: 3, dongNum: 1 },
  flat: { question: '这套房子，适不适合我们？', lines: [0, 1, 1, 0, 1, 0], shiNum: 2, dongNum: 4 },
} satisfies Record<string, Cast>

/** One open and one locked of every kind, and more of some. */
export function seedReports({ self, contacts }: Pick<Account, 'self' | 'contacts'>): StoredReport[] {
  // Taken by position, so this depends on the order of createContacts. An account that lacks any
  // of these people gets no reports at all instead of a partial set.
  const [mother, partner, friend] = contacts
  if (!self || !mother || !partner || !friend) return []
  // The minute comes from the age, so it is stable between runs: 33 days gives 363 % 60 = 3. more
  // is spread last and can replace any field, which is how family swaps the conversation.
  const main = (days: number, more: Partial<ReportFrame> = {}): ReportFrame => ({
    conversationId: MAIN_CONVERSATION_ID,
    generatedAt: daysAgo(days, 15, (days * 11) % 60),
    ...more,
  })
  const family = (days: number, more: Partial<ReportFrame> = {}) =>
    main(days, { conversationId: FAMILY_CONVERSATION_ID, ...more })
  // as const keeps the literal type; a plain string would not fit the access field of a frame.
  const locked = { access: 'locked' as const }
  const own = { subjectId: self.id, subjectLabel: self.label }
  const age = ageOn(localDay(), birthMoment(self))

  // Every call draws a new cast id, so no two hexagram reports share one.
  const hexagram = (cast: Cast, frame: ReportFrame) =>
    makeHexagramReport(cast, { ...own, ...frame, castArtifactId: newCastId() })
  // The age is worked out for the person named, not taken from age above, which belongs to the
  // account owner.
  const name = (person: Subject, frame: ReportFrame) =>
    makeNameReport(nameReading(person.label, person.gender, ageOn(localDay(), birthMoment(person))), {
      subjectId: person.id,
      subjectLabel: person.label,
      castArtifactId: newCastId(),
      ...frame,
    })
  const pair = (relation: 'romance' | 'partner' | 'friend', second: Subject, frame: ReportFrame) =>
    makePairingReport(
      { relation, stage: relation === 'partner' ? 'before' : 'during', first: self, second },
      frame,
    )
  // Looks at 30 days from tomorrow unless more says otherwise. It can also clear the subject of
  // the request, while the report itself stays filed under the account owner.
  const goodDays = (event: string, frame: ReportFrame, more: Partial<GoodDaysRequest> = {}) =>
    makeDaysReport({ event, from: dayAhead(1), days: 30, subject: self, ...more }, { ...own, ...frame })
  const photo = (branch: 'face' | 'palm', form: 'structured' | 'sections', frame: ReportFrame) =>
    makeFaceReport({ branch, form, person: { label: self.label, sex: '男', age } }, { ...own, ...frame })

  // Newest first, from 2 to 61 days ago. The owner has two birth reports: the one of 59 days ago
  // is superseded, the one of 56 days ago took its place. The wish date 9 days ahead falls inside
  // the 30 days searched, which start tomorrow.
  return [
    goodDays('开业', main(2, locked)),
    pair('partner', friend, main(3, locked)),
    hexagram(CASTS.shop, family(4)),
    hexagram(CASTS.back, family(5)),
    makeBirthReport(mother, family(6)),
    photo('palm', 'sections', main(11, locked)),
    goodDays('结婚', family(13), { wish: { date: dayAhead(9), hourZhi: '巳' } }),
    daysNotFound(self, { ...own, ...family(15) }),
    goodDays('出行', family(21), { subject: null }),
    photo('face', 'sections', family(23)),
    name(partner, main(27, locked)),
    makeBirthReport(partner, main(30, locked)),
    goodDays('搬家', main(33)),
    photo('palm', 'structured', main(36)),
    photo('face', 'structured', main(39)),
    hexagram(CASTS.quarrel, main(41, locked)),
    hexagram(CASTS.job, main(44)),
    pair('romance', partner, main(48)),
    pair('friend', friend, family(50)),
    name(friend, family(51)),
    name(self, main(53)),
    makeBirthReport(friend, family(55)),
    makeBirthReport(self, main(56)),
    hexagram(CASTS.exam, main(57)),
    hexagram(CASTS.journey, main(57)),
    makeBirthReport(self, family(59, { status: 'superseded' })),
    hexagram(CASTS.cat, main(60)),
    hexagram(CASTS.flat, main(61)),
  ]
}

/** A fortnight in which no day is good enough: one begins somewhere in the next weeks. */
function daysNotFound(subject: Subject, frame: ReportFrame): StoredReport {
  // Strict, and only 14 days long, which makes an empty result more likely. A start at day 5
  // covers days 5 to 18 from now.
  const reportFrom = (day: number) =>
    makeDaysReport({ event: '领证', from: dayAhead(day), days: 14, subject, isStrict: true }, frame)
  const isEmpty = ({ recomputed }: StoredReport) => (recomputed as { rz: { empty: boolean } }).rz.empty
  // Tries starts from 1 to 30 days ahead, because which days are good depends on the current date.
  // All thirty reports are made before the search. If none is empty, the one that starts tomorrow
  // is used, so an empty result is likely but not guaranteed.
  const reports = Array.from({ length: 30 }, (_, day) => reportFrom(day + 1))
  return reports.find(isEmpty) ?? reportFrom(1)
}
