/*
 * Draws the app's real pages in a test, with fetch answered by a sample backend in the same
 * process. startPages registers its vitest hooks when called, so call it at the top of a test
 * file, not within a test. `visit` signs in anew, opens a page, waits until requests have settled
 * and returns what is seen. expectNoFieldNeeded visits once to learn the requests, then again for
 * the fields it tries. Answers, tokens, the count of open requests and the odd field are shared,
 * so visits must run one after another.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeAll, beforeEach, expect, vi } from 'vitest'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { loadPage } from '@/pagestack/pageCode.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { paymentBuildAdapter } from '@/payments/context/paymentBuildAdapter.ts'
import { publishAppPayAvailability } from '@/platform/wechat/appPayAvailability.ts'
import { HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { logoutReset } from '@/state/logout.ts'
import { queryClient } from '@/state/queryClient.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { startSessionWiring } from '@/state/sessionWiring.ts'
import { createSampleApp } from '../../../sample-backend/app.ts'
import { createWorld } from '../../../sample-backend/core/World.ts'
import { routes } from '../routes.ts'
import { type FieldPath, fieldsOf, shortened, withField } from './answerFields.ts'

/** The furnished one. */
const PHONE = '13800000001'

interface OddField {
  /** Its method and path, and its body where only that one is meant. */
  request: string
  field: FieldPath
  /** Undefined: the server leaves the field out. */
  value: null | undefined
}

interface Visit {
  odd?: OddField
  /** Tapped once the page stands. */
  button?: RegExp
}

/** The app's pages over a sample backend, which may leave out one field of its answers. */
export function startPages() {
  const backend = createSampleApp(createWorld({ publicKey: '', sign: () => '' }))
  let tokens = { accessToken: '', refreshToken: '' }
  /** What the backend has said once, it says to everyone. */
  const answers = new Map<string, unknown>()
  const asked = new Set<string>()
  const failures: string[] = []
  let open = 0
  let odd: OddField | undefined

  async function answerOf(url: string, init: RequestInit = {}): Promise<Response> {
    const path = url.replace(/^https?:\/\/[^/]+/, '')
    // Method, path and body form the key, as two POSTs to one path can have different answers.
    const request = [init.method, path, init.body].filter(Boolean).join(' ')
    asked.add(request)
    if (!answers.has(request)) {
      // Without the caller's signal, a page that goes away can't cut off an answer that is to be
      // kept.
      const response = await backend.request(path, { ...init, signal: null })
      if (!response.ok) return response
      // Shortened before it is kept, so that list positions found by fieldsOf fit the answer that
      // withField changes. A body that isn't JSON becomes null.
      answers.set(request, shortened(await response.json().catch(() => null)))
    }
    const answer = answers.get(request)
    // The added space lets a request given without its body match any body, but keeps
    // /subscription from matching /subscriptions.
    if (!odd || !`${request} `.startsWith(`${odd.request} `)) return Response.json(answer)
    return Response.json(withField(answer, odd.field, odd.value))
  }

  beforeAll(async () => {
    const signIn = { phone: PHONE, region: 'CN', otp: '123456' }
    const headers = { 'content-type': 'application/json' }
    const request = { method: 'POST', headers, body: JSON.stringify(signIn) }
    const response = await backend.request('/api/v1/channel/h5/otp/verify', request)
    tokens = (await response.json()).session
    // A second try would only take its time.
    const { queries } = queryClient.getDefaultOptions()
    queryClient.setDefaultOptions({ queries: { ...queries, retry: false } })
    publishAppPayAvailability({ available: true })
    startSessionWiring()
    pageStack.start({ routes, notFound: () => HOME_PAGE_PATH })
  })

  beforeEach(() => {
    vi.stubGlobal('reportError', (error: unknown) => failures.push(String(error)))
    vi.stubGlobal('fetch', (url: string, init?: RequestInit) => {
      open += 1
      return answerOf(url, init).finally(() => {
        open -= 1
      })
    })
    vi.spyOn(console, 'error').mockReturnValue()
    vi.spyOn(console, 'warn').mockReturnValue()
    vi.spyOn(paymentBuildAdapter, 'acquireContext').mockResolvedValue({
      status: 'ready',
      surface: 'native_shell',
      grantToken: 'grant',
      expiresAt: '2099-01-01T00:00:00Z',
    })
  })
  afterEach(() => void vi.unstubAllGlobals())

  async function settle() {
    // Waits for three rounds in a row without an open request. An open one starts the count anew,
    // as one answer may lead to the next request.
    for (let quiet = 0; quiet < 3; quiet = open > 0 ? 0 : quiet + 1) {
      await act(() => new Promise(resolve => setTimeout(resolve)))
    }
  }

  /** The page as someone sees it who has just signed in. */
  async function visit(path: string, { button, ...answer }: Visit = {}) {
    // Set before signing in, since the new session may already send requests.
    odd = answer.odd
    logoutReset()
    useSessionStore.getState().setSession('me', tokens.accessToken, tokens.refreshToken)
    failures.length = 0
    asked.clear()
    pageStack.replace(path)
    const route = pageStack.top()?.route
    if (route) await loadPage(route)
    const { container } = render(
      <QueryClientProvider client={queryClient}>
        <PageStackView />
      </QueryClientProvider>,
    )
    await settle()
    if (button) {
      fireEvent.click(screen.getByRole('button', { name: button }))
      await settle()
    }
    // Read before cleanup, which unmounts the page.
    const seen = { html: container.innerHTML, text: container.textContent }
    cleanup()
    return seen
  }

  /** Opens the page without each field of its answers in turn, and with null in its place. */
  async function expectNoFieldNeeded(path: string) {
    await visit(path)
    // Copied, because each later visit clears `asked`.
    const requests = [...asked]
    // A page that asks nothing would otherwise pass without a single field being tried.
    expect(requests).not.toEqual([])
    const faults: string[] = []
    for (const request of requests) {
      // For { a: 1, b: { c: 2 } } the fields are a, b and b.c, which makes six visits.
      for (const field of fieldsOf(answers.get(request)).values()) {
        for (const value of [undefined, null]) {
          const { html, text } = await visit(path, { odd: { request, field, value } })
          // Searches the html, not the text, so that NaN in an attribute such as a style is found
          // too.
          const words = /NaN|undefined|null/.exec(html)?.[0]
          const fault = text.includes('这一页没能打开') ? '这一页没能打开' : (words ?? failures[0])
          if (fault) faults.push(`${request}: ${field.join('.')} ${value}: ${fault}`)
        }
      }
    }
    expect(faults).toEqual([])
  }

  return { visit, expectNoFieldNeeded }
}
