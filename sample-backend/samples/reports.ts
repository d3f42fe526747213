import { ageOn, birthMoment } from '../almanac/fourPillars.ts'
import type { LineValue } from '../almanac/hexagram.ts'
import type { Account } from '../core/Account.ts'
import { daysAgo, localDay } from '../core/sampleTime.ts'
import {
  makeBirthReport,
  makeDaysReport,
  makeFaceReport,
  makeHexagramReport,
  makeNameReport,
  makePairingReport,
  readName,
} from '../reports/makeReport.ts'
import type { ReportFrame, StoredReport } from '../reports/StoredReport.ts'
import { FAMILY_CONVERSATION_ID, MAIN_CONVERSATION_ID } from './conversations.ts'

const CASTS: { question: string; lines: LineValue[]; shiNum: number; dongNum: number }[] = [
  { question: '这次换工作，能不能成？', lines: [0, 0, 1, 0, 1, 1], shiNum: 3, dongNum: 2 },
  { question: '和知微的误会，什么时候能解开？', lines: [1, 1, 0, 0, 0, 1], shiNum: 2, dongNum: 5 },
  { question: '和周砚合伙开店，合适吗？', lines: [1, 0, 1, 1, 1, 1], shiNum: 4, dongNum: 1 },
  { question: '妈妈的腰，多久能好？', lines: [0, 1, 0, 0, 0, 1], shiNum: 1, dongNum: 4 },
]

/** One open and one locked of every kind, and more of some. */
export function seedReports({ self, contacts }: Pick<Account, 'self' | 'contacts'>): StoredReport[] {
  const [mother, partner, friend] = contacts
  if (!self || !mother || !partner || !friend) return []
  const main = (days: number, more: Partial<ReportFrame> = {}): ReportFrame => ({
    conversationId: MAIN_CONVERSATION_ID,
    generatedAt: daysAgo(days, 10 + (days % 9), (days * 7) % 60),
    ...more,
  })
  const family = (days: number, more: Partial<ReportFrame> = {}) =>
    main(days, { conversationId: FAMILY_CONVERSATION_ID, ...more })
  const locked = { access: 'locked' as const }
  const own = { subjectId: self.id, subjectLabel: self.label }
  const cast = (index: number, frame: ReportFrame) =>
    makeHexagramReport(CASTS[index] ?? CASTS[0] ?? { question: '', lines: [], shiNum: 1, dongNum: 1 }, {
      ...own,
      ...frame,
      castArtifactId: `cast-${index + 1}`,
    })
  const name = (person: typeof self, frame: ReportFrame) =>
    makeNameReport(readName(person.label, person.gender, ageOn(localDay(), birthMoment(person))), {
      subjectId: person.id,
      subjectLabel: person.label,
      ...frame,
    })
  const ahead = (days: number) => daysAgo(-days).slice(0, 10)
  const days = (event: string, frame: ReportFrame, subject: typeof self | null = self, length = 30) =>
    makeDaysReport({ event, from: ahead(1), days: length, subject }, { ...own, ...frame })
  const face = (branch: 'face' | 'palm', form: 'structured' | 'sections', frame: ReportFrame) =>
    makeFaceReport(
      { branch, form, person: { label: self.label, sex: '男', age: ageOn(localDay(), birthMoment(self)) } },
      { ...own, ...frame },
    )

  const reports = [
    makeBirthReport(self, main(2)),
    cast(0, main(3)),
    days('搬家', main(4)),
    makePairingReport({ relation: 'romance', stage: 'during', first: self, second: partner }, main(5)),
    name(self, main(6)),
    face('face', 'structured', main(7)),
    face('palm', 'structured', main(8)),
    cast(1, main(9, locked)),
    makeBirthReport(partner, main(11, locked)),
    name(partner, main(12, locked)),
    makePairingReport(
      { relation: 'partner', stage: 'before', first: self, second: friend },
      main(13, locked),
    ),
    days('开业', main(14, locked)),
    face('palm', 'sections', main(15, locked)),
    face('face', 'sections', family(18)),
    days('出行', family(20), null),
    days('结婚', family(22), self, 14),
    cast(2, family(25)),
    cast(3, family(28)),
    makeBirthReport(mother, family(31)),
    makeBirthReport(friend, family(34)),
    name(friend, family(37)),
    makePairingReport({ relation: 'friend', stage: 'during', first: self, second: friend }, family(40)),
    makeBirthReport(self, family(62, { status: 'superseded' })),
  ]
  return [...reports, emptyDaysReport(self, own, family(24))].flat()
}

/** A fortnight in which no day was good enough. */
function emptyDaysReport(self: Account['self'], own: Partial<ReportFrame>, frame: ReportFrame) {
  const reports = Array.from({ length: 30 }, (_, day) => {
    const request = {
      event: '领证',
      from: daysAgo(-day - 1).slice(0, 10),
      days: 14,
      subject: self,
      isStrict: true,
    }
    return makeDaysReport(request, { ...own, ...frame })
  })
  return reports.find(one => (one.recomputed as { rz: { empty: boolean } }).rz.empty) ?? []
}
