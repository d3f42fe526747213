/*
 * Runs pages over the sample backend with odd answers. The first table tries the answer fields of
 * its pages through expectNoFieldNeeded. The later tests call `visit` twice: first with whole
 * answers, to show that the price or label does appear, then with one field changed.
 */
import { expect, test } from 'vitest'
import {
  CHECKOUT_PAGE_PATH,
  CONTACTS_PAGE_PATH,
  CREDITS_LEDGER_PAGE_PATH,
  CREDITS_PAGE_PATH,
  CREDITS_SUBLOG_PAGE_PATH,
  MY_REPORTS_PAGE_PATH,
  ORDERS_PAGE_PATH,
  RECHARGE_PAGE_PATH,
  SUBSCRIPTION_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { startPages } from '../testing/startPages.tsx'

const { visit, expectNoFieldNeeded } = startPages()

test.each([
  { name: 'the list of reports', path: MY_REPORTS_PAGE_PATH },
  { name: 'the list of people', path: CONTACTS_PAGE_PATH },
  { name: 'the memberships', path: SUBSCRIPTION_PAGE_PATH },
  { name: 'the credits', path: CREDITS_PAGE_PATH },
  { name: 'what credits came in', path: CREDITS_LEDGER_PAGE_PATH },
  { name: 'what was paid for memberships', path: CREDITS_SUBLOG_PAGE_PATH },
  { name: 'the orders', path: ORDERS_PAGE_PATH },
])('$name can be seen whatever field the server leaves out', ({ path }) => expectNoFieldNeeded(path), 300_000)

const SUBSCRIPTION = 'GET /api/v1/me/billing/subscription'
/**
 * The request's body is left off here, so the odd answer goes to every offer preview, whatever was
 * asked.
 */
const OFFER_PREVIEW = 'POST /api/v1/me/billing/offer-preview'

test.each([
  {
    name: 'to members whose tier isn’t known',
    odd: { request: SUBSCRIPTION, field: ['plan'], value: null },
    told: '暂时拿不到报价，请稍后重试',
  },
  {
    name: 'to those who have a subscription, but no word on its state',
    odd: { request: SUBSCRIPTION, field: ['subscription', 'status'], value: undefined },
    told: '暂时拿不到报价，请稍后重试',
  },
  {
    name: 'whose price isn’t known',
    odd: { request: OFFER_PREVIEW, field: ['options', '0', 'presentation'], value: null },
    told: '该方案当前不可购买，请稍后重试',
  },
])('no membership is sold $name', async ({ odd, told }) => {
  const path = `${CHECKOUT_PAGE_PATH}?productType=subscription_pro`
  // Without this check, the last one would also pass on a page that shows no price at all.
  expect((await visit(path)).text).toMatch(/¥[0-9]/)
  const { text } = await visit(path, { odd })
  expect(text).toContain(told)
  expect(text).not.toMatch(/¥[0-9]/)
})

test('a former member may buy any tier, also where the server still tells their old plan', async () => {
  // Only `subscription` is dropped; `plan` isn't touched, so the page must not take it as proof of
  // membership.
  const odd = { request: SUBSCRIPTION, field: ['subscription'], value: undefined }
  expect((await visit(SUBSCRIPTION_PAGE_PATH)).text).toContain('当前档')
  const { text } = await visit(SUBSCRIPTION_PAGE_PATH, { odd })
  expect(text.match(/开通/g)).toHaveLength(3)
})

test('no credits are sold at a price that doesn’t say how many they are', async () => {
  const button = /去支付/
  expect((await visit(RECHARGE_PAGE_PATH, { button })).text).toContain('购买 5 万积分')
  const odd = { request: OFFER_PREVIEW, field: ['options', '0', 'creditsGranted'], value: null }
  // The button is tapped here too, so a missing 确认支付 isn't due to an untapped button.
  const { text } = await visit(RECHARGE_PAGE_PATH, { button, odd })
  expect(text).toContain('该积分包当前不可用，请选择其他积分包或稍后重试')
  expect(text).not.toContain('确认支付')
})
