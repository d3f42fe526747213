/*
 * Pins down what may be typed into a name and which names can be read.
 */
import { expect, test } from 'vitest'
import { filterNameInput, isValidCemingName } from './cemingName.ts'

// Signs that don't belong are dropped, not replaced by a space, so Anne-Marie becomes one word.
// The last case is cut from 41 characters to 40.
test.each([
  { typed: '陈思远2号🙂', kept: '陈思远号' },
  { typed: "Anne-Marie O'Neill", kept: 'AnneMarie ONeill' },
  { typed: '阿凡提·艾山', kept: '阿凡提·艾山' },
  { typed: '安'.repeat(41), kept: '安'.repeat(40) },
])('of "$typed" the name keeps "$kept"', ({ typed, kept }) => {
  expect(filterNameInput(typed)).toBe(kept)
})

// The limit is four words, and a name of one Chinese word counts its characters instead: 欧阳思远之
// makes five, while 买买提·艾山江 makes two. Søren fails because ø doesn't break down into a letter and
// an accent.
test.each([
  { name: '陈', why: 'one character', isValid: false },
  { name: '陈诺', why: 'two characters', isValid: true },
  { name: '欧阳思远', why: 'four characters', isValid: true },
  { name: '欧阳思远之', why: 'five characters', isValid: false },
  { name: '买买提·艾山江', why: 'two words, however long', isValid: true },
  { name: 'José Núñez Đặng', why: 'letters with accents', isValid: true },
  { name: 'Jose\u0301', why: 'an accent typed by itself', isValid: true },
  { name: 'Søren', why: 'a letter of its own', isValid: false },
  { name: 'Anna陈', why: 'a word in two scripts', isValid: false },
  { name: 'Anna 陈', why: 'two words in a script each', isValid: true },
  { name: 'Ana Maria de la Cruz', why: 'five words', isValid: false },
  { name: ' · ', why: 'nothing but separators', isValid: false },
])('$why: "$name" can be read: $isValid', ({ name, isValid }) => {
  expect(isValidCemingName(name)).toBe(isValid)
})
