import type { Page } from '@playwright/test'

interface Trouble {
  name: string
  value?: string
  path?: string
  method?: string
  ms?: number
  status?: number
  code?: string
  times?: number
}

interface Call {
  method: string
  path: string
  body?: unknown
  status: number
}

/** An account of the sample backend. Every test takes a phone number of its own, so that none disturbs another. */
export class SampleAccount {
  constructor(
    readonly phone: string,
    private readonly origin = process.env.TAVIK_BACKEND_URL ?? '',
  ) {}

  /** Begins afresh. Any number but the furnished account's belongs to a new user. */
  reset = (seed?: 'new' | 'plain' | 'furnished') => this.post('/test/reset', { seed })

  trouble = (trouble: Trouble) => this.post('/test/switch', trouble)

  /** The calls that changed something, in their order. */
  async saves(): Promise<Call[]> {
    const answer = await fetch(`${this.origin}/test/calls?phone=${this.phone}`)
    const { calls } = (await answer.json()) as { calls: Call[] }
    return calls.filter(({ method, path }) => method !== 'GET' && path.startsWith('/v1/me/'))
  }

  /** The reports of the account, the newest first. */
  reports = () =>
    this.list<{ artifactId: string; skillName: string; locked: boolean }>('/v1/me/reports?pageSize=50')

  /** What was paid or should have been, the newest first. */
  orders = () =>
    this.list<{ kind: string; amountCents: string; status: string }>('/v1/me/billing/history?limit=50')

  /** Calls the server as this user does elsewhere. */
  async call(path: string, request: RequestInit = {}) {
    const { session } = await this.post('/api/v1/channel/h5/otp/verify', { otp: '123456' })
    const headers = { authorization: `Bearer ${session.accessToken}`, 'content-type': 'application/json' }
    const answer = await fetch(`${this.origin}/api${path}`, { ...request, headers })
    return answer.status === 204 ? null : answer.json()
  }

  private async list<Item>(path: string): Promise<Item[]> {
    return (await this.call(path)).items
  }

  /** Opens the app as if this user had signed in before. */
  async signIn(page: Page) {
    await page.addInitScript(
      text => {
        if (!localStorage.getItem('tavik.session')) localStorage.setItem('tavik.session', text)
      },
      await this.storedSession(),
    )
  }

  /** What the app keeps of a login. */
  async storedSession() {
    const { session } = await this.post('/api/v1/channel/h5/otp/verify', { otp: '123456' })
    const { accessToken: token, refreshToken, actor } = session
    return JSON.stringify({ state: { humanId: actor.tavikUserId, token, refreshToken }, version: 1 })
  }

  private async post(path: string, body: object) {
    const answer = await fetch(this.origin + path, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ phone: this.phone, ...body }),
    })
    if (!answer.ok) throw new Error(`${path} answered ${answer.status}`)
    return answer.json()
  }
}
