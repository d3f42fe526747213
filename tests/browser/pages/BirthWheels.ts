import { expect, type Locator, type Page } from '@playwright/test'

const COLUMNS = { year: 0, month: 1, day: 2, hour: 3, minute: 4 } as const
type Column = keyof typeof COLUMNS

/** The wheels of a birth, on the page or in a part of it. */
export class BirthWheels {
  constructor(private readonly scope: Page | Locator) {}

  column(name: Column) {
    return this.scope.getByTestId(`birth-wheel.${COLUMNS[name]}`).filter({ visible: true })
  }

  row(name: Column, text: string) {
    return this.column(name).getByText(text, { exact: true })
  }

  /** The text under the band, once the column stands still on it. */
  picked(name: Column) {
    return this.column(name).evaluate(column => {
      const live = column.querySelector<HTMLElement>('[data-live]')
      const box = live?.getBoundingClientRect()
      const band = column.getBoundingClientRect()
      const distance = box ? box.top + box.height / 2 - (band.top + band.height / 2) : Number.NaN
      return Math.abs(distance) < 1 ? live?.textContent : undefined
    })
  }

  async turnTo(choice: Partial<Record<Column, string>>) {
    for (const [name, text] of Object.entries(choice) as [Column, string][]) {
      await this.row(name, text).evaluate(row => row.scrollIntoView({ block: 'center', behavior: 'smooth' }))
      await expect.poll(() => this.picked(name)).toBe(text)
    }
  }
}
