/** With more of them, two digits each have to do. */
const MOST_FULL_YEARS = 10

/** Under a chart of several years. */
export const trendYearLabel = (year: number, count: number) =>
  count > MOST_FULL_YEARS ? String(year).slice(-2) : String(year)
