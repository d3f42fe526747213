import type { CDPSession, Locator, Page } from '@playwright/test'

interface Point {
  x: number
  y: number
}

/** One finger on the glass. Its touches are the browser's own, so they scroll as well. */
export class Finger {
  private at: Point = { x: 0, y: 0 }

  private constructor(
    private readonly page: Page,
    private readonly session: CDPSession,
  ) {}

  static async on(page: Page) {
    return new Finger(page, await page.context().newCDPSession(page))
  }

  /** In its middle, but no lower than `y`. */
  async press(target: Locator, y = 20) {
    const box = await target.boundingBox()
    if (!box) throw new Error('There is nothing to press')
    this.at = { x: box.x + box.width / 2, y: box.y + Math.min(box.height / 2, y) }
    await this.touch('touchStart', [this.at])
  }

  /** Moves in steps of about 10 px, one each frame. */
  async move({ x = 0, y = 0 }: Partial<Point>) {
    const steps = Math.max(1, Math.ceil(Math.max(Math.abs(x), Math.abs(y)) / 10))
    const start = this.at
    for (let step = 1; step <= steps; step++) {
      this.at = { x: start.x + (x * step) / steps, y: start.y + (y * step) / steps }
      await this.touch('touchMove', [this.at])
      await this.page.waitForTimeout(16)
    }
  }

  lift = () => this.touch('touchEnd', [])

  async drag(target: Locator, way: Partial<Point>) {
    await this.press(target)
    await this.move(way)
    await this.lift()
  }

  /** The second tap comes so soon that on a slow phone it waits until what the first has opened is there. */
  async doubleTap(target: Locator, opened: Locator) {
    await this.press(target)
    const seconds = Date.now() / 1000
    await this.touch('touchEnd', [], seconds)
    await opened.waitFor()
    await this.touch('touchStart', [this.at], seconds + 0.2)
    await this.touch('touchEnd', [], seconds + 0.25)
  }

  /** `timestamp`: when the finger moved, in seconds. */
  private touch(type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Point[], timestamp?: number) {
    return this.session.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp })
  }
}
