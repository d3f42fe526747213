import { expect, type Page } from '@playwright/test'
import { ChatComposer } from './ChatComposer.ts'
import { Finger } from './Finger.ts'

/** The last two bits of the moment at which a toss begins decide how the coins fall. */
const MOMENTS = { yang: 0, invalid: 1, yin: 3 } as const
type Toss = keyof typeof MOMENTS

/** The rooms of a hexagram. A cast takes a minute: the test moves the page's clock instead. */
export class HexagramRoom {
  private constructor(
    readonly page: Page,
    readonly chat: ChatComposer,
    private readonly finger: Finger,
  ) {}

  /** Asks for a hexagram in the chat, and this question. */
  static async ask(page: Page, question: string) {
    await page.clock.install()
    const chat = await ChatComposer.open(page)
    const room = new HexagramRoom(page, chat, await Finger.on(page))
    await chat.toolsToggle.tap()
    await chat.part('tool-action.liuyao').tap()
    await room.part('taboo-submit').tap()
    await room.part('question-input').fill(question)
    await room.part('question-submit').tap()
    return room
  }

  part = (id: string) => this.page.getByTestId(`chat.liuyao.${id}`)

  async pray() {
    for (let line = 1; line <= 5; line++) {
      await expect(this.part('minggua')).toContainText(`第 ${line} / 5 句`)
      await this.part('minggua-advance').tap()
    }
    await this.passTime(500)
    await expect(this.part('ritual-phase-title')).toHaveText('栖岩取象')
    await this.passTime(2400)
    await expect(this.part('dagua')).toBeVisible()
  }

  async toss(...tosses: Toss[]) {
    for (const toss of tosses) {
      await this.shakeAt(4, MOMENTS[toss])
      await this.passTime(2260 + 880 + 950)
    }
  }

  async throwDie(value: number) {
    await this.shakeAt(6, value - 1)
    await this.passTime(1900 + 320)
    await expect(this.part('dice-status')).toHaveText(`得 ${value} 点`)
    await this.passTime(1400 + 460)
  }

  /** In steps: what is drawn sets the next timers. */
  async passTime(ms: number) {
    for (let left = ms; left > 0; left -= 250) await this.page.clock.runFor(Math.min(left, 250))
  }

  /** Lets time stand still at a moment with this remainder while the finger goes to and fro. */
  private async shakeAt(divisor: number, remainder: number) {
    const now = await this.page.evaluate(() => Date.now())
    await this.page.clock.pauseAt(Math.ceil((now + 200) / 12) * 12 + remainder)
    await this.finger.press(this.part(divisor === 4 ? 'dagua-toss' : 'dice-roll'))
    await this.finger.move({ x: 40 })
    await this.finger.move({ x: -30 })
    await this.finger.lift()
  }
}
