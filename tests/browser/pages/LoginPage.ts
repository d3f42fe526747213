import type { Page } from '@playwright/test'

/** The login as a visitor meets it. */
export class LoginPage {
  /** What the page has sent, by the last words of the path. */
  private readonly sent: { path: string; body: unknown }[] = []

  constructor(readonly page: Page) {
    page.on('request', request => {
      if (request.method() !== 'POST') return
      this.sent.push({ path: new URL(request.url()).pathname, body: request.postDataJSON() })
    })
  }

  get phone() {
    return this.page.getByPlaceholder('请输入手机号')
  }
  get code() {
    return this.page.getByPlaceholder('6 位短信验证码')
  }
  get password() {
    return this.page.getByPlaceholder('请输入登录密码')
  }
  get agreement() {
    return this.page.getByRole('checkbox')
  }

  part = (id: string) => this.page.getByTestId(`login.${id}`)
  sentTo = (path: string) => this.sent.filter(call => call.path.endsWith(path)).map(({ body }) => body)

  agree = () => this.part('agree-row').tap({ position: { x: 40, y: 10 } })

  async requestCode(phone: string) {
    await this.phone.fill(phone)
    await this.part('send-otp').tap()
  }

  /** Taps the main button, and agrees where the page asks. */
  async enter() {
    await this.part('cta').tap()
    if (!(await this.agreement.isChecked())) await this.part('agree-confirm-main').tap()
  }

  async signInWithPassword(phone: string, password = 'tavik1234') {
    await this.part('switch-to-password').tap()
    await this.phone.fill(phone)
    await this.password.fill(password)
    await this.enter()
  }
}
