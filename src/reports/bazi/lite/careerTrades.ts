/*
 * Gets pairs of elements and trades from the career topic. Listed pairs win; only when none of
 * them is whole are the paragraphs searched, first for a run of advice after 近, then for the
 * groups within that run.
 */
import { trimmedTexts } from '@/shared/trimmedTexts.ts'
import type { ReportTopics, TradePairing } from '../data/MingshuReportData.ts'

const GROUP = '[金木水火土]{1,5}(?:之业)?[（(][^）)]+[）)]'
/**
 * A run goes on only while commas join its groups. In 近金水（金融）、土(地产)，忌火（餐饮） the 忌 ends it, so
 * trades to avoid are left out.
 */
const CAREER_NEAR_PATTERN = new RegExp(`近${GROUP}(?:\\s*[、，,]\\s*${GROUP})*`, 'g')
const CAREER_ELEMENT_WORDS_PATTERN = /([金木水火土]{1,5})(?:之业)?[（(]([^）)]+)[）)]/g

const MAX_WORD_LENGTH = 4
const MAX_WORDS = 5

/** Older readings name the trades within their sentences, as in 宜近金水（金融、科技）、土（地产）. */
export const parseCareerTrades = (paragraphs: readonly string[] = []): TradePairing[] =>
  paragraphs
    .flatMap(paragraph => paragraph.match(CAREER_NEAR_PATTERN) ?? [])
    .flatMap(advice => [...advice.matchAll(CAREER_ELEMENT_WORDS_PATTERN)])
    .map(([, elements = '', words = '']) => ({ elements: [...elements], words: shortWords(words) }))
    .filter(isWhole)

function shortWords(text: string): string[] {
  // Words are cut before repeats are dropped, so two that share their first four characters become
  // one. Spreading the word cuts between whole characters and doesn't split a surrogate pair.
  const words = trimmedTexts(text.split(/[/／、，,]/)).map(word =>
    [...word].slice(0, MAX_WORD_LENGTH).join(''),
  )
  return [...new Set(words)].slice(0, MAX_WORDS)
}

const isWhole = ({ elements, words }: TradePairing) => elements.length > 0 && words.length > 0

/** What the reading lists, else what its sentences say. */
export function tradePairings(career: ReportTopics['career'] | undefined): TradePairing[] {
  const listed = (career?.yiye ?? [])
    .map(({ elements, words }) => ({ elements: trimmedTexts(elements), words: trimmedTexts(words) }))
    .filter(isWhole)
  return listed.length > 0 ? listed : parseCareerTrades(career?.paras)
}
