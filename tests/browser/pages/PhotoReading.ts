import { expect, type Page } from '@playwright/test'

const SAMPLES = `${import.meta.dirname}/../../../sample-backend/assets/images/samples`

/** The screens of a face or palm reading, in the chat or on a page of their own. */
export class PhotoReading {
  constructor(private readonly page: Page) {}

  static file = (photo: 'face' | 'palm') => `${SAMPLES}/${photo}.jpg`

  part = (id: string) => this.page.getByTestId(`guanxiang.${id}`)

  get next() {
    return this.part('next')
  }

  /** Up to the photos, which are the user's own. */
  async begin(branch: 'face' | 'palm') {
    await this.part(`branch.${branch}`).tap()
    await this.page.getByTestId('subject-row.self').tap()
    await this.next.tap()
    await expect(this.next).toHaveText('同意并开始')
    await this.next.tap()
    await expect(this.page.getByText('光线充足、正对镜头更准')).toBeVisible()
  }

  async take(slot: string, photo: 'face' | 'palm') {
    const chooser = this.page.waitForEvent('filechooser')
    await this.part(`slot.${slot}`).tap()
    await (await chooser).setFiles(PhotoReading.file(photo))
  }
}
