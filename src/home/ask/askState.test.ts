/*
 * Pins down the rules behind the ask page without rendering anything: what a launch contains for
 * each kind of skill, what survives a change of skill, how far the wheel turns, and how names and
 * dates read. States are built by chaining the same functions the page uses, starting from
 * FIRST_ASK_STATE.
 */
import { expect, test } from 'vitest'
import type { Subject } from '@/shared/Subject.ts'
import { formatPaddedBirthDate, personTag } from './askPeopleTexts.ts'
import { askLaunch, exampleQuestions, FIRST_ASK_STATE, pickAskPerson, selectAskSkill } from './askState.ts'
import { turnWheel } from './wheelTurning.ts'

/**
 * Positions on the wheel, so they depend on the order of the skills there.
 */
const [bazi, gua, ceming, hepan, zeshi] = [0, 1, 2, 3, 4] as const
/**
 * Has no birth or gender, which the last test relies on for its missing date.
 */
const subject = (id: string) => ({ id, label: id }) as Subject
const [me, anna, ben] = [subject('me'), subject('anna'), subject('ben')]

test('the question stays with its skill, and the person with those who can be asked about', () => {
  const typed = { ...pickAskPerson(FIRST_ASK_STATE, 'ben'), q: ' 他最近好吗？ ' }
  expect(askLaunch(typed, me, [anna, ben])).toEqual({
    intent: 'bazi',
    subjectId: 'ben',
    question: '他最近好吗？',
  })
  expect(selectAskSkill(typed, bazi)).toEqual({ ...typed, kick: 1 })
  expect(selectAskSkill(typed, ceming)).toMatchObject({ person: 'ben', q: '' })
  // This skill asks only about the user, so the chosen person gives way.
  expect(askLaunch(selectAskSkill(typed, gua), me, [anna, ben])).toMatchObject({ subjectId: 'me' })
})

test('who was asked about becomes the partner; without anybody chosen it is the first', () => {
  const launchPair = (state = FIRST_ASK_STATE, contacts = [anna, ben]) =>
    askLaunch(selectAskSkill(state, hepan), me, contacts)
  expect(launchPair()).toEqual({ intent: 'hepan', partnerId: 'anna', question: '' })
  expect(launchPair(pickAskPerson(FIRST_ASK_STATE, 'ben'))).toMatchObject({ partnerId: 'ben' })
  // Passing undefined brings in the default state; only the contacts differ.
  expect(launchPair(undefined, []).partnerId).toBeUndefined()
})

test('nobody else is asked about when a relative was deleted', () => {
  const aboutAnna = pickAskPerson(FIRST_ASK_STATE, 'anna')
  // The chosen id is no longer among the contacts. A single question falls back to the user, and a
  // pair gets no partner, although with nobody chosen it would take the first contact.
  expect(askLaunch(aboutAnna, me, [ben])).toMatchObject({ subjectId: 'me' })
  expect(askLaunch(selectAskSkill(aboutAnna, hepan), me, [ben]).partnerId).toBeUndefined()
})

test('examples speak of others only where one can ask about them', () => {
  expect(exampleQuestions(bazi, false)[0]).toBe('TA 是个什么性情的人？')
  expect(exampleQuestions(zeshi, false)).toEqual(exampleQuestions(zeshi, true))
})

test('the wheel turns the shorter way, and never back to its first round', () => {
  // The fifth skill lies at -288, which is the same place as 72, so from 0 the wheel turns 72
  // forward.
  expect([turnWheel(0, zeshi), turnWheel(72, bazi), turnWheel(-288, bazi), turnWheel(-360, gua)]).toEqual([
    72, 0, -360, -432,
  ])
})

test.each([
  { name: '欧阳雪', relation: 'colleague', tag: '同事' },
  { name: ' 𠮷田', relation: 'other', tag: '𠮷' },
  { name: '  ', relation: undefined, tag: '' },
] as const)('$name, $relation, is shown as $tag', ({ name, relation, tag }) => {
  // 𠮷 takes two UTF-16 units, so cutting the string after one would give half a character.
  expect(personTag(name, relation)).toBe(tag)
})

test('dates stand in columns', () => {
  // A negative month stands for a leap month: -4 reads 闰04.
  const dates = [7, -4].map(birthMonth =>
    formatPaddedBirthDate({ birthYear: 1990, birthMonth, birthDay: 10 }),
  )
  expect(dates).toEqual(['1990年07月10日', '1990年闰04月10日'])
  expect(formatPaddedBirthDate(me)).toBe('未填写')
})
