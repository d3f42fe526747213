import { expect, type Page } from '@playwright/test'
import { Finger } from './Finger.ts'

const STEPS = ['splash', 'intro1', 'intro2', 'intro3', 'gender', 'birth-date', 'birth-time', 'name'] as const
type Step = (typeof STEPS)[number]

/** The first minutes of a new user, from the splash to their home page. */
export class Onboarding {
  constructor(private readonly page: Page) {}

  at = (id: string) => this.page.getByTestId(`onboarding.${id}`)

  next = (step: Step) => this.at(step === 'splash' ? 'splash.start' : `${step}.next`)

  back = () => this.at('back').tap()

  /** From the splash on to this step, choosing a gender on the way. */
  async goTo(target: Step) {
    for (const step of STEPS.slice(0, STEPS.indexOf(target))) {
      if (step === 'gender') await this.tapPicture({ x: 80, y: 200 })
      await this.next(step).tap()
    }
    await expect(this.at(target)).toBeVisible()
  }

  /** A tap at this place of the picture, which is 312 wide and keeps floating. */
  async tapPicture({ x, y }: { x: number; y: number }) {
    const picture = await this.at('gender').locator('img').last().boundingBox()
    if (!picture) throw new Error('The picture is not there')
    const scale = picture.width / 312
    await this.page.touchscreen.tap(picture.x + x * scale, picture.y + y * scale)
  }

  /** Turns a wheel by whole rows and lets go; it rests a moment later. */
  async turn(part: 'year' | 'month' | 'day' | 'hour' | 'minute', rows: number) {
    const finger = await Finger.on(this.page)
    const step = part === 'hour' || part === 'minute' ? 'birth-time' : 'birth-date'
    await finger.drag(this.at(`${step}.wheel-${part}`), { y: -36 * rows })
  }

  /** The texts under the band. */
  picked = () => this.page.locator('[data-live]')
}
