/*
 * Checks how both forms of the face and palm report are read, and which photo is chosen for them.
 * The older form must explain why it can't be opened, while the newer parser answers null. Most
 * cases start from a small valid payload and spoil one detail, so that the result can be traced to
 * that detail.
 */
import { expect, test } from 'vitest'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { guanxiangReportFromArtifact } from './guanxiangNarrative.ts'
import { isStructuredGuanxiangArtifact, parseGuanxiangStructured } from './parseGuanxiangStructured.ts'
import { lockedReportPhoto, photoForPalmRole, photoForVariant } from './reportPhotos.ts'

/**
 * The cast lets a test pass bodies that the type would forbid.
 */
const artifact = (body: unknown, more: object = {}) =>
  ({ artifactId: 'a', skillName: 'skill.guanxiang', body, ...more }) as unknown as ReportArtifact
/**
 * Wraps the payload as the server's artifact does: the kind and the inner body sit together in
 * `body`.
 */
const face = (payload: unknown, more?: object) =>
  artifact({ bodyKind: 'narrative.guanxiang.face', body: payload }, more)
/**
 * The smallest list that makes a report, as empty strings count as text.
 */
const sections = [{ title: '', text: '' }]

// The last two rows end in the same message: null has no sections at all, and a text of 7 costs
// the report its only one.
test.each([
  { report: artifact(undefined), told: '该档案不是观相报告或数据不完整,无法展开。' },
  { report: artifact({ bodyKind: 'narrative.zeshi', body: {} }), told: '该档案不是观相报告,无法展开。' },
  { report: face(null), told: '观相报告数据不完整,无法展开。' },
  { report: face({ sections: [{ title: '甲', text: 7 }] }), told: '观相报告数据不完整,无法展开。' },
])('what is no report says "$told"', ({ report, told }) => {
  expect(() => guanxiangReportFromArtifact(report)).toThrow(told)
})

test('one bad point costs a report of titled texts the whole anchor', () => {
  const anchor = { partName: '鼻', side: 'none', points: [{ x: 0.5, y: 0.5 }], displayNote: null }
  // The first anchor is good; each of the others differs from it in one field.
  const anchors = [
    anchor,
    { ...anchor, points: [...anchor.points, { x: 0.5 }] },
    { ...anchor, points: [] },
    { ...anchor, side: 'middle' },
    { ...anchor, displayNote: 7 },
  ]
  // Without a skill name the default applies and the title follows the kind.
  const report = guanxiangReportFromArtifact(
    face({ sections, anchors, cardSummary: ' ' }, { skillName: undefined }),
  )
  expect(report).toMatchObject({ title: '面相报告', variant: 'face', sections, cardSummary: undefined })
  expect(report.anchors).toEqual([{ part: '鼻', points: anchor.points }])
  // With another skill's name no title is found, so the general one is used.
  expect(guanxiangReportFromArtifact(face({ sections }, { skillName: 'skill.liuyao' })).title).toBe(
    '观相报告',
  )
})

const dimension = { key: 'career', name: '事业', conclusion: ' 稳 ', strength: 'strong' }
const whole = { cardSummary: '稳', photoClarity: 'A', dimensions: [dimension] }

test.each([
  { flaw: 'a blank summary', change: { cardSummary: '\u3000' } },
  { flaw: 'another grade', change: { photoClarity: 'a' } },
  { flaw: 'no dimension that is rated', change: { dimensions: [{ ...dimension, strength: 'weak' }] } },
  { flaw: 'no dimension that is known', change: { dimensions: [{ ...dimension, key: 'luck' }] } },
])('a report with $flaw is none', ({ change }) => {
  // The unchanged payload is read first, which shows that the null below comes from the change
  // alone.
  expect(parseGuanxiangStructured(whole)).toMatchObject({
    variant: 'face',
    dimensions: [{ conclusion: '稳' }],
  })
  expect(parseGuanxiangStructured({ ...whole, ...change })).toBeNull()
})

test('a bad detail costs only itself', () => {
  // Here a bad point costs only itself: the first anchor keeps its second point, while the other
  // has none left and goes. A weight of 0 is kept and -0.1 is not. A main line may lack its note
  // if it has a reading, but a blank note alone isn't enough.
  const report = parseGuanxiangStructured({
    ...whole,
    subject: { label: ' 小满 ', sex: 'male', age: '30' },
    anchors: [
      { points: [{ x: 0.5 }, { x: 0.4, y: 0.3 }], reading: '无名' },
      { points: [{ x: '0.5', y: 0.3 }], part: '鼻' },
    ],
    santing: {
      readout: '匀',
      segments: [-0.1, 0].map(weight => ({ part: 'upper', stageLabel: '早年', weight })),
    },
    wuguan: [
      { part: ' 鼻', note: '直' },
      { part: '鼻', note: ' 直 ' },
    ],
    mainLines: [
      { line: '感情', note: '长' },
      { line: '生命', reading: '好' },
      { line: '事业', note: ' ' },
    ],
  })
  // `toMatchObject` still compares the length of arrays, so these lists also show that the bad
  // entries are gone.
  expect(report).toMatchObject({
    subject: { label: '小满', sex: undefined, age: undefined },
    anchors: [{ points: [{ x: 0.4, y: 0.3 }] }],
    santing: { segments: [{ weight: 0 }], legend: [], plainTags: [] },
    wuguan: [{ part: '鼻', note: '直' }],
    mainLines: [{ line: '生命', note: '', reading: '好' }],
  })
  // Needs a check of its own, because `toMatchObject` lets extra properties pass. The reading is
  // dropped with an anchor that names no part.
  expect(report?.anchors[0]).not.toHaveProperty('reading')
})

test('the parts of a palm stand in their own order, others keep theirs behind', () => {
  const points = [{ x: 0.5, y: 0.5 }]
  const report = parseGuanxiangStructured({
    ...whole,
    variant: 'palm',
    palmMounts: ['月亮丘', 'X丘', '关门2'].map(mount => ({ mount, elevation: '平' })),
    anchors: [{ points }, { points, part: 'X丘' }, { points, part: '太阳丘' }, { points, part: '关门1' }],
  })
  // The unknown mount goes last, although it stood in the middle.
  expect(report?.palmMounts.map(({ mount }) => mount)).toEqual(['关门2', '月亮丘', 'X丘'])
  // The anchor without a part and the one with an unknown part both go behind, in the order they
  // came in.
  expect(report?.anchors.map(({ part }) => part)).toEqual(['关门1', '太阳丘', undefined, 'X丘'])
})

test('a payload with dimensions is the newer form, whatever else it holds', () => {
  // Even an empty list of dimensions decides it, and the sections beside it don't count.
  expect([face({ sections, dimensions: [] }), face({ sections })].map(isStructuredGuanxiangArtifact)).toEqual(
    [true, false],
  )
})

const left = { slot: 'palm', side: 'left', url: 'left' }
const right = { slot: 'palm', side: 'right', url: 'right' }
const front = { slot: 'face_front', side: 'none', url: 'front' }

test('the photo is that of the hand or face, or the nearest there is', () => {
  expect(photoForPalmRole([left, right], 'right_palm')).toEqual({ url: 'right', roleMatched: true })
  // The other hand is taken before the face, and `roleMatched` tells that it isn't the one asked
  // for.
  expect(photoForPalmRole([front, right], 'left_palm')).toEqual({ url: 'right', roleMatched: false })
  expect(photoForPalmRole([], 'left_palm')).toEqual({ url: undefined, roleMatched: false })
  // A palm report takes the left hand even when the right is listed first, and a face report makes
  // do with a hand when there is no face photo.
  expect([photoForVariant([right, left], 'palm'), photoForVariant([left], 'face')]).toEqual(['left', 'left'])
  // A locked report prefers the face, then the left hand, then the right, whatever their order in
  // the list.
  expect([[right, left, front], [right, left], [right], []].map(lockedReportPhoto)).toEqual([
    'front',
    'left',
    'right',
    undefined,
  ])
})
