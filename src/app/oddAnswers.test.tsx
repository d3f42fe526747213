/*
 * Renders whole pages against a sample backend in the same process and spoils one field of one
 * answer at a time, to see that pages stay readable and that nothing is sold on incomplete offers.
 * The stubbed fetch leads to answerOf, which replies with the odd answer, a stored one or the
 * backend's, in that order. A plain visit has to come first: it fills asked and answers, from
 * which change makes the spoiled copy for the next visit. The tests share the stored answers, the
 * query client and the page stack.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { loadPage } from '@/pagestack/pageCode.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { paymentBuildAdapter } from '@/payments/context/paymentBuildAdapter.ts'
import { publishAppPayAvailability } from '@/platform/wechat/appPayAvailability.ts'
import {
  CHAT_PAGE_PATH,
  CHECKOUT_PAGE_PATH,
  CONTACTS_PAGE_PATH,
  CREDITS_LEDGER_PAGE_PATH,
  CREDITS_PAGE_PATH,
  CREDITS_SUBLOG_PAGE_PATH,
  HOME_PAGE_PATH,
  MY_REPORTS_PAGE_PATH,
  ORDERS_PAGE_PATH,
  RECHARGE_PAGE_PATH,
  SUBSCRIPTION_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { isPlainObject, type PlainObject } from '@/shared/values.ts'
import { logoutReset } from '@/state/logout.ts'
import { queryClient } from '@/state/queryClient.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { startSessionWiring } from '@/state/sessionWiring.ts'
import { createSampleApp } from '../../sample-backend/app.ts'
import { createWorld } from '../../sample-backend/core/World.ts'
import { routes } from './routes.ts'

/** The furnished one. */
const PHONE = '13800000001'
const backend = createSampleApp(createWorld({ publicKey: '', sign: () => '' }))
let tokens = { accessToken: '', refreshToken: '' }

/** What the backend has answered, by request. From then on it always answers the same. */
const answers = new Map<string, unknown>()
const asked = new Set<string>()
/**
 * Requests under way. settle waits for 0, so the count has to go down after a failure too, which
 * finally sees to.
 */
let open = 0
/** Takes the place of one answer. */
let odd: { request: string; answer: unknown } | null = null
/**
 * What the code under test gave to reportError during the current visit.
 */
const failures: string[] = []

async function answerOf(url: string, init: RequestInit = {}): Promise<Response> {
  // Drops scheme and host, so that keys read like 'GET /api/v1/me/billing/subscription'. The query
  // string is part of the key but the body isn't: two posts to one address share an answer.
  const path = url.replace(/^https?:\/\/[^/]+/, '')
  const request = `${init.method} ${path}`
  asked.add(request)
  if (odd?.request === request) return Response.json(odd.answer)
  if (!answers.has(request)) {
    // Without the page's signal the backend finishes even if the page has given the request up,
    // and the answer can be stored.
    const response = await backend.request(path, { ...init, signal: null })
    // A refusal is handed on but not stored, so the same request reaches the backend again next
    // time.
    if (!response.ok) return response
    answers.set(request, shortened(await response.json().catch(() => null)))
  }
  return Response.json(answers.get(request))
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
afterEach(() => {
  // A spoiled answer left in place could reach the next test's first visit, which has to be a
  // plain one.
  odd = null
  vi.unstubAllGlobals()
})

async function settle() {
  // Three turns in a row with no open request count as rest. A request still open after the second
  // turn sets quiet back to 0, so three free turns must follow it; that leaves room for requests
  // that only start once an earlier answer is in.
  for (let quiet = 0; quiet < 3; quiet = open > 0 ? 0 : quiet + 1) {
    await act(() => new Promise(resolve => setTimeout(resolve)))
  }
}

/** The page as someone sees it who has just signed in, and has tapped this button. */
async function visit(path: string, button?: RegExp) {
  logoutReset()
  useSessionStore.getState().setSession('me', tokens.accessToken, tokens.refreshToken)
  // Emptied before the page renders, so that failures and asked hold only what this visit brings
  // about.
  failures.length = 0
  asked.clear()
  pageStack.replace(path)
  const route = pageStack.top()?.route
  // settle counts fetches alone and wouldn't wait for the page's code, so that is loaded
  // beforehand.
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

type Path = string[]

const typeOf = (entry: unknown) => (isPlainObject(entry) ? entry.type : '')
/** Tells the entries of a list apart that hold other things. */
const kindOf = (entry: unknown) => `${typeOf(entry)} ${isPlainObject(entry) && Object.keys(entry)}`

/** Of a long list three entries of each kind are enough; more only take time. */
function shortened(value: unknown): unknown {
  if (Array.isArray(value)) {
    const kinds = value.map(kindOf)
    // A list of up to 10 stays whole. In a longer one an entry stays if fewer than three of its
    // kind come before it: of eleven entries of one kind and then one of another, the first three
    // and the last are left.
    const isAmongFirst = (_: unknown, i: number) =>
      value.length <= 10 || kinds.slice(0, i).filter(kind => kind === kinds[i]).length < 3
    return value.filter(isAmongFirst).map(shortened)
  }
  return isPlainObject(value)
    ? Object.fromEntries(Object.entries(value).map(([name, part]) => [name, shortened(part)]))
    : value
}

/** Each field, also those inside others; where the entries of a list share it, the first one's. */
function fieldsOf(answer: unknown): Path[] {
  const found = new Map<string, Path>()
  function look(part: unknown, path: Path, place: string) {
    if (!isPlainObject(part) && !Array.isArray(part)) return
    for (const [name, value] of Object.entries(part)) {
      // In a list the entry's type stands in for its index. With two entries of type a under
      // items, both ids lie at .items.a.id, and only the path items, 0, id is kept.
      const inner = `${place}.${Array.isArray(part) ? typeOf(value) : name}`
      if (!found.has(inner)) found.set(inner, [...path, name])
      // Goes on even where the place is known, since a later entry may hold a field that the first
      // one lacks.
      look(value, [...path, name], inner)
    }
  }
  look(answer, [], '')
  return [...found.values()]
}

/** The answer with another value in one field; undefined leaves it out. */
function change(part: unknown, [name = '', ...inner]: Path, value: null | undefined): unknown {
  // Copies only the parts along the path and shares the rest, so the stored answer stays whole for
  // later visits.
  const copy = (Array.isArray(part) ? [...part] : { ...Object(part) }) as PlainObject
  // An undefined field disappears when Response.json writes the object; as an entry of a list it
  // would be written as null.
  copy[name] = inner.length > 0 ? change(copy[name], inner, value) : value
  return copy
}

test.each([
  { name: 'home', path: HOME_PAGE_PATH },
  { name: 'the chat', path: CHAT_PAGE_PATH },
  { name: 'the list of reports', path: MY_REPORTS_PAGE_PATH },
  { name: 'the list of people', path: CONTACTS_PAGE_PATH },
  { name: 'the memberships', path: SUBSCRIPTION_PAGE_PATH },
  { name: 'the credits', path: CREDITS_PAGE_PATH },
  { name: 'what credits came in', path: CREDITS_LEDGER_PAGE_PATH },
  { name: 'what was paid for memberships', path: CREDITS_SUBLOG_PAGE_PATH },
  { name: 'the orders', path: ORDERS_PAGE_PATH },
])(
  '$name can be seen whatever field the server leaves out',
  async ({ path }) => {
    await visit(path)
    // Copied, because each visit below empties asked.
    const requests = [...asked]
    // With no request there would be nothing to spoil, and the test would pass without having
    // tried anything.
    expect(requests).not.toEqual([])
    const faults: string[] = []
    for (const request of requests) {
      const answer = answers.get(request)
      for (const field of fieldsOf(answer)) {
        for (const value of [undefined, null]) {
          odd = { request, answer: change(answer, field, value) }
          const { html, text } = await visit(path)
          // Searches the html and not the text, so that a NaN in an attribute is found too.
          const words = /NaN|undefined|null/.exec(html)?.[0]
          // The page's failure message counts first, then a stray word, then the first reported
          // error. Faults are gathered instead of thrown, so one run can name several fields.
          const fault = text.includes('这一页没能打开') ? '这一页没能打开' : (words ?? failures[0])
          if (fault) faults.push(`${request}: ${field.join('.')} ${value}: ${fault}`)
        }
      }
    }
    expect(faults).toEqual([])
  },
  300_000,
)

test.each([
  {
    name: 'to members whose tier isn’t known',
    request: 'GET /api/v1/me/billing/subscription',
    field: ['plan'],
    value: null,
    told: '暂时拿不到报价，请稍后重试',
  },
  {
    name: 'to those who have a plan, but no word on its state',
    request: 'GET /api/v1/me/billing/subscription',
    field: ['subscription'],
    value: undefined,
    told: '暂时拿不到报价，请稍后重试',
  },
  {
    name: 'whose price isn’t known',
    request: 'POST /api/v1/me/billing/offer-preview',
    field: ['options', '0', 'presentation'],
    value: null,
    told: '该方案当前不可购买，请稍后重试',
  },
])('no membership is sold $name', async ({ request, field, value, told }) => {
  const path = `${CHECKOUT_PAGE_PATH}?productType=subscription_pro`
  // The untouched page has to show a price, or its absence later would prove nothing. This visit
  // also makes sure that the answer changed below is stored.
  expect((await visit(path)).text).toMatch(/¥[0-9]/)
  odd = { request, answer: change(answers.get(request), field, value) }
  const { text } = await visit(path)
  expect(text).toContain(told)
  expect(text).not.toMatch(/¥[0-9]/)
})

test('no credits are sold at a price that doesn’t say how many they are', async () => {
  const request = 'POST /api/v1/me/billing/offer-preview'
  // Other pages have asked for other prices.
  answers.delete(request)
  expect((await visit(RECHARGE_PAGE_PATH, /去支付/)).text).toContain('购买 5 万积分')
  // Takes away only the number of credits in the first option and leaves its other fields, so the
  // refusal comes from that gap.
  odd = { request, answer: change(answers.get(request), ['options', '0', 'creditsGranted'], null) }
  const { text } = await visit(RECHARGE_PAGE_PATH, /去支付/)
  expect(text).toContain('该积分包当前不可用，请选择其他积分包或稍后重试')
  expect(text).not.toContain('确认支付')
})
