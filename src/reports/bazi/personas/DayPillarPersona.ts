/** The portrait of everybody born on a day with this pair of stem and branch. */
export interface DayPillarPersona {
  gz: string
  name: string
  quote: string
  /** The end of the quote, set off in colour. */
  emph: string
  keywords: string[]
  strength: string
  homework: string
}
