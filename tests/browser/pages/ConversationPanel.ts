/*
 * Opens the furnished chat and the panel over it, then finds rows, menu items and buttons there.
 * The private constructor makes `open` the way in, so a test starts with the panel shown.
 */
import type { Page } from '@playwright/test'
import { ChatComposer } from './ChatComposer.ts'
import { Finger } from './Finger.ts'

/** The conversations behind the title of the chat page. */
export class ConversationPanel {
  private constructor(
    readonly page: Page,
    readonly chat: ChatComposer,
    private readonly finger: Finger,
  ) {}

  static async open(page: Page) {
    const panel = new ConversationPanel(page, await ChatComposer.open(page), await Finger.on(page))
    await panel.show()
    return panel
  }

  get title() {
    return this.page.getByTestId('chat.header.title')
  }

  /** Whole only when the panel stands still. */
  async show() {
    await this.title.tap()
    // Waits for the animations running now; with none, it resolves at once.
    await this.page
      .getByRole('dialog')
      .evaluate(panel => Promise.all(panel.getAnimations().map(({ finished }) => finished)))
  }

  row = (title: string) => this.page.locator('[id^="convrow-"]').filter({ hasText: title })

  menuItem = (name: 'rename' | 'delete') => this.page.getByTestId(`chat.convmenu.${name}`)

  button = (name: string) => this.page.getByRole('button', { name, exact: true })

  /**
   * The finger stays down until the menu appears, since lifting earlier could end the hold as a
   * mere tap.
   */
  async hold(title: string) {
    await this.finger.press(this.row(title))
    await this.menuItem('rename').waitFor()
    await this.finger.lift()
  }
}
