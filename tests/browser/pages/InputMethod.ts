import type { CDPSession, Page } from '@playwright/test'

/** The part of a Chinese input method that a page notices. */
export class InputMethod {
  private constructor(private readonly session: CDPSession) {}

  static async on(page: Page) {
    return new InputMethod(await page.context().newCDPSession(page))
  }

  compose = (text: string) =>
    this.session.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    })

  choose = (text: string) => this.session.send('Input.insertText', { text })
}
