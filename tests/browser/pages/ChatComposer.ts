import { expect, type Page } from '@playwright/test'
import { SampleAccount } from './SampleAccount.ts'

/** The foot of the chat page, and the messages above it. */
export class ChatComposer {
  constructor(
    readonly page: Page,
    readonly account: SampleAccount,
  ) {}

  /** The furnished conversation of a user who signed in before. */
  static async open(page: Page, path = '/chat') {
    const composer = await ChatComposer.signIn(page, 'furnished')
    await page.goto(path)
    await expect(composer.messages.last()).toBeVisible()
    return composer
  }

  /** An account of its own; the page is still to be opened. */
  static async signIn(page: Page, seed: 'furnished' | 'plain' | 'new') {
    const account = new SampleAccount(`137${String(Math.random()).slice(2, 10)}`)
    await account.reset(seed)
    await account.signIn(page)
    return new ChatComposer(page, account)
  }

  /** The first visit of someone who has just signed up. */
  static async openNew(page: Page) {
    const account = new SampleAccount(`137${String(Math.random()).slice(2, 10)}`)
    await account.reset('new')
    await account.signIn(page)
    await page.goto('/chat')
    return new ChatComposer(page, account)
  }

  part = (id: string) => this.page.getByTestId(`chat.${id}`)

  get field() {
    return this.part('text-input')
  }

  get toolsToggle() {
    return this.part('tools-toggle')
  }

  /** The user's own. */
  get messages() {
    return this.page.locator('[data-testid^="chat.message.user."]')
  }

  get answers() {
    return this.page.locator('[data-testid^="chat.message.avatar."]')
  }

  async write(text: string) {
    await this.field.fill(text)
    await this.part('send-button').tap()
  }

  async pickPictures(...files: { name: string; bytes: number }[]) {
    await this.toolsToggle.tap()
    const chooser = this.page.waitForEvent('filechooser')
    await this.part('tool-action.image').tap()
    await (await chooser).setFiles(
      files.map(({ name, bytes }) => ({ name, mimeType: 'image/png', buffer: Buffer.alloc(bytes) })),
    )
  }

  /** The line of the next answer is lost as its second message begins. */
  loseLine = () =>
    this.page.evaluate(() => {
      const { fetch } = window
      window.fetch = async (...request) => {
        const response = await fetch(...request)
        if (!response.url.endsWith('/chat/completions')) return response
        window.fetch = fetch
        const line = new TransformStream<Uint8Array, Uint8Array>({
          transform(piece, out) {
            if (new TextDecoder().decode(piece).includes('"seq":1')) out.error(new TypeError('network error'))
            else out.enqueue(piece)
          },
        })
        return new Response(response.body?.pipeThrough(line), response)
      }
    })

  /** The next messages don't reach the server before `afterMs`, and then fail. */
  async failToSend(afterMs = 0) {
    const sending = { path: '/messages', method: 'POST', times: 1 }
    await this.account.trouble({ ...sending, name: 'slow', ms: afterMs })
    await this.account.trouble({ ...sending, name: 'fail', status: 500 })
  }
}
