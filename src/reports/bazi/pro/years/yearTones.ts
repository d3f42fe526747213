/*
 * Holds the label and colours for each year tone in one place, from which the cards, pills, legend
 * and trend dots take theirs. The record type demands an entry for every YearTone, so a new tone
 * fails to compile until it has a style.
 */
import type { YearTone } from '../../data/MingshuReportData.ts'

interface YearToneStyle {
  label: string
  color: string
  dot: string
  /**
   * A whole gradient for the CSS background, where the other colours are single hex values.
   */
  colBg: string
  border: string
  tagBg: string
  /**
   * Differs from color only for the neutral tone, where the pill's text is darker.
   */
  tagFg: string
  yearColor: string
}

/** How a good, an even and a hard year look. */
export const YEAR_TONE_PALETTE: Readonly<Record<YearTone, YearToneStyle>> = {
  good: {
    label: '吉',
    color: '#3f7a4e',
    dot: '#3f7a4e',
    colBg: 'linear-gradient(160deg,#e7f0e8,#dce9dc)',
    border: '#cdddc8',
    tagBg: '#e5f4e7',
    tagFg: '#3f7a4e',
    yearColor: '#3f7a4e',
  },
  neutral: {
    label: '平',
    color: '#8a7d63',
    dot: '#a89a78',
    colBg: 'linear-gradient(160deg,#efe9da,#e7e0cf)',
    border: '#ddd5c0',
    tagBg: '#f8f1df',
    tagFg: '#62594d',
    yearColor: '#8a7d63',
  },
  bad: {
    label: '凶',
    color: '#b4543f',
    dot: '#b4543f',
    colBg: 'linear-gradient(160deg,#f7e9e4,#f1ddd5)',
    border: '#e9cdc4',
    tagBg: '#fce9e2',
    tagFg: '#b4543f',
    yearColor: '#b4543f',
  },
}
