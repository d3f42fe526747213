/*
 * Reads the written part of a report from a value of unknown shape. Once one of the three deciding
 * parts is there, the other sections are filled in, with empty texts and lists where nothing was
 * sent, so that views can read them without checks. Topics are the exception: there a missing
 * record stays missing, down to the nested ones, and only the lists inside a record that was sent
 * are filled in.
 */
import {
  numberOf,
  optionalText,
  recordsOf,
  textFields,
  textLists,
  textOf,
  textsOf,
} from '@/shared/looseFields.ts'
import { asPlainObject, isOneOf, type PlainObject } from '@/shared/values.ts'
import {
  type FlowYearNote,
  type MingshuReportBody,
  PILLAR_KEYS,
  type ReportTopics,
  YEAR_TONES,
} from './MingshuReportData.ts'

/** Nothing when none of the parts is there by which a birth reading can be told. */
export function parseMingshuBody(value: unknown): MingshuReportBody | null {
  const fields = asPlainObject(value)
  const headline = asPlainObject(fields?.headline)
  const prose = asPlainObject(fields?.prose)
  const baihua = asPlainObject(fields?.baihua)
  // One of the three is enough, and its contents don't matter: a prose of { geju: 'no list' }
  // passes and comes out with an empty geju.
  if (!fields || !(headline || prose || baihua)) return null

  const yongJi = asPlainObject(fields.yongJi)
  const shenSha = asPlainObject(fields.shenSha)
  // Sections go to the helpers even when they are missing, which is why a reading without
  // prose.liuqin still gets fumu, hunyin and zinv as empty lists.
  return {
    headline: textFields(headline, ['rizhuLabel']),
    wangShuai: textFields(fields.wangShuai, ['verdict', 'reason']),
    yongJi: {
      yongShen: recordsOf(yongJi?.yongShen).map(entry => textFields(entry, ['element', 'note'])),
      jiShen: recordsOf(yongJi?.jiShen).map(entry => textFields(entry, ['element', 'note'])),
    },
    pattern: textFields(fields.pattern, ['name']),
    shenSha: {
      byPillar: textLists(shenSha?.byPillar, PILLAR_KEYS),
      cards: recordsOf(shenSha?.cards).map(card => textFields(card, ['name', 'meaning'])),
      summary: textOf(shenSha?.summary),
    },
    prose: {
      ...textLists(prose, ['zonglun', 'geju', 'xingge', 'jielun']),
      liuqin: textLists(prose?.liuqin, ['fumu', 'hunyin', 'zinv']),
    },
    baihua: textFields(baihua, ['zonglun', 'yongji', 'geju', 'shensha', 'liuqin', 'dayun']),
    health: textsOf(fields.health),
    topics: parseTopics(fields.topics),
    daYunNotes: recordsOf(fields.daYunNotes).map(entry => textFields(entry, ['ganZhi', 'note'])),
    liuNianNotes: recordsOf(fields.liuNianNotes).flatMap(entry => parseYearNote(entry) ?? []),
    ...textFields(fields, ['tipThisYear', 'tipNextYear', 'tip']),
  }
}

function parseYearNote(fields: PlainObject): FlowYearNote | null {
  const year = numberOf(fields.year)
  // The trend card sorts its notes by year, so one without a year has no place there.
  if (year === undefined) return null
  // An unknown tone such as 'great' costs the note only its tone, not its text or tags.
  const tone = isOneOf(YEAR_TONES, fields.tone) ? fields.tone : 'neutral'
  return { year, tone, tags: textsOf(fields.tags), note: textOf(fields.note) }
}

/** Views tell a topic that is missing from one that is empty. */
function parseTopics(value: unknown): ReportTopics | undefined {
  const topics = asPlainObject(value)
  if (!topics) return undefined
  const study = asPlainObject(topics.study)
  const career = asPlainObject(topics.career)
  const marriage = asPlainObject(topics.marriage)
  const heHun = asPlainObject(marriage?.heHun)
  const body = asPlainObject(topics.body)
  const buKu = asPlainObject(body?.buKu)
  const quBi = asPlainObject(topics.quBi)
  const fangWei = asPlainObject(quBi?.fangWei)
  // The && hands on the missing value itself, so a section exists here only if a record was sent
  // for it. buKu.needed holds for a real true alone; a text 'true' or a 1 counts as false.
  return {
    study: study && textLists(study, ['paras']),
    career: career && {
      paras: textsOf(career.paras),
      yiye: recordsOf(career.yiye).map(pairing => textLists(pairing, ['elements', 'words'])),
    },
    marriage: marriage && {
      paras: textsOf(marriage.paras),
      heHun: heHun && textLists(heHun, ['yi', 'ji']),
    },
    body: body && {
      paras: textsOf(body.paras),
      buKu: buKu && {
        needed: buKu.needed === true,
        missing: textsOf(buKu.missing),
        note: optionalText(buKu.note),
      },
    },
    quBi: quBi && {
      paras: textsOf(quBi.paras),
      fangWei: fangWei && textLists(fangWei, ['fangWei', 'colors']),
    },
  }
}
