/*
 * Runs the page stack against a fake browser and a fake clock, and compares the open pages with
 * the address and the number of history entries. Steps through the history take effect only once
 * the browser travels or settles, which lets the tests ask for navigations while a step back is
 * still under way.
 */
import { expect, test } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import { createPageStack } from './createPageStack.ts'
import { fakeBrowser } from './fakeBrowser.ts'

/**
 * The stack only records routes and never loads their code.
 */
const load = () => Promise.reject(new Error('These tests draw nothing'))
const TABLE = {
  routes: [
    { path: '/pages/home/index', shortPath: '/home', title: '首页', load },
    { path: '/pages/chat/index', shortPath: '/chat', title: '塔维', load },
    { path: '/pages/report/index', title: '报告', load },
    { path: '/pages/404/index', title: '页面不存在', load },
  ],
  notFound: () => '/pages/404/index',
}

function openTab(url: string) {
  const browser = fakeBrowser(url)
  const time = fakeClock()
  // Called again, this starts a new stack on the same browser. The history and the session storage
  // remain, as they do over a reload.
  const start = () => {
    const stack = createPageStack(browser, time)
    stack.start(TABLE)
    // Shortens the recorded paths for comparison: /pages/chat/index?id=1 becomes chat?id=1.
    return { stack, shown: () => stack.pages().map(page => page.fullPath.replace(/^\/pages\/|\/index/g, '')) }
  }
  return { browser, time, ...start(), reload: start }
}

test.each([
  { opened: '/chat?a=1', recorded: '/pages/chat/index?a=1', address: '/chat?a=1' },
  { opened: '/pages/chat/index', recorded: '/pages/chat/index', address: '/chat' },
  { opened: '/pages/report/index', recorded: '/pages/report/index', address: '/pages/report/index' },
  { opened: '/nowhere?a=1', recorded: '/pages/404/index', address: '/pages/404/index' },
])('$opened opens $recorded', ({ opened, recorded, address }) => {
  const { browser, stack } = openTab(opened)
  expect(stack.top()?.fullPath).toBe(recorded)
  expect(browser.address()).toBe(address)
})

test('reads a space written either way, and of a name that is given twice the first value', () => {
  // Object.fromEntries lets the last of equal names win, so the reader reverses the parameters
  // first: a=2 comes before a=one+two and is overwritten.
  const { stack } = openTab('/chat?a=one+two&b=one%20two&c=%E5%A1%94&a=2')
  expect(stack.top()?.query).toEqual({ a: 'one two', b: 'one two', c: '塔' })
})

test('leads Back, Forward and jumps to the stack of their entry, with the pages that stayed open', () => {
  const { browser, stack, shown } = openTab('/home')
  const home = stack.top()
  stack.push('/chat?id=1')
  stack.push('/chat?id=2')
  stack.replace('/pages/report/index')
  expect(shown()).toEqual(['home', 'chat?id=1', 'report'])

  browser.travel(-2)
  expect(shown()).toEqual(['home'])
  browser.travel(2)
  expect(shown()).toEqual(['home', 'chat?id=1', 'report'])
  browser.travel(-1)
  expect(shown()).toEqual(['home', 'chat?id=1'])
  // The very same object, not just an equal one: pages that stay open are found by their key and
  // reused.
  expect(stack.pages()[0]).toBe(home)
})

test('restores every page after a reload, under the same keys', () => {
  const { browser, stack, reload } = openTab('/home')
  stack.push('/chat')
  const keys = stack.pages().map(page => page.key)

  const { stack: reloaded, shown } = reload()
  expect(reloaded.pages().map(page => page.key)).toEqual(keys)
  browser.travel(-1)
  expect(shown()).toEqual(['home'])
})

test('runs navigations of one tick one after the other', () => {
  const { browser, stack, shown } = openTab('/home')
  stack.push('/chat')
  // The step back is still under way here, so the next two navigations wait. On arrival they run
  // in order: the report is pushed onto the home page, then replaced by the chat, which leaves one
  // entry below.
  stack.back()
  stack.push('/pages/report/index')
  stack.replace('/chat?id=3')
  browser.settle()
  expect(shown()).toEqual(['home', 'chat?id=3'])
  expect(browser.entriesBelow()).toBe(1)
})

test('never closes the first page', () => {
  const { browser, stack, shown } = openTab('/home')
  stack.push('/chat')
  // Five steps are cut to the one that is possible. The second call waits its turn, then finds a
  // single page and does nothing.
  stack.back(5)
  stack.back()
  browser.settle()
  expect(shown()).toEqual(['home'])
  expect(browser.entriesBelow()).toBe(0)
})

test('begins the history anew on a relaunch, whatever the user presses meanwhile', () => {
  const { browser, stack, shown } = openTab('/home')
  stack.push('/chat?id=1')
  stack.push('/chat?id=2')
  // The user's step is under way when the relaunch sets out for position 0. Landing on position 1
  // first must not bring back that entry's pages: the stack goes on to 0 and shows the new page
  // there.
  browser.history.go(-1)
  stack.reLaunch('/pages/report/index')
  browser.settle()
  expect(shown()).toEqual(['report'])
  expect(browser.entriesBelow()).toBe(0)
})

test('stays within the entries that a browser keeps, however many pages are open', () => {
  const { browser, stack, shown } = openTab('/home')
  // From position 40 on, a push replaces the entry, so 61 pages end up in 41 entries. Closing 10
  // leaves 51 pages, still more than there are entries, and happens in place. Closing 30 more
  // leaves 21, which belong to position 20, so the browser has to step back.
  for (let id = 1; id <= 60; id++) stack.push(`/chat?id=${id}`)
  expect(browser.entriesBelow()).toBeLessThan(50)
  stack.back(10)
  stack.back(30)
  browser.settle()
  expect(shown().at(-1)).toBe('chat?id=20')
  stack.back(20)
  browser.settle()
  expect(shown()).toEqual(['home'])
  expect(browser.entriesBelow()).toBe(0)
})

test('goes on in place where the browser refuses to step back', () => {
  const { browser, time, stack, shown } = openTab('/home')
  stack.push('/chat')
  // No popstate will come. After 1000 ms the stack stops waiting, shows the relaunched page in the
  // current entry and then runs the push that was held back.
  browser.history.go = () => {}
  stack.reLaunch('/pages/report/index')
  stack.push('/chat?id=1')
  time.advance(1000)
  expect(shown()).toEqual(['report', 'chat?id=1'])
})

test('keeps the page and the stack when only the hash changes', () => {
  const { browser, stack, shown } = openTab('/home')
  stack.push('/chat')
  const chat = stack.top()
  // The changed hash adds an entry without a remembered stack. The stack counts it as position 2
  // and writes the open pages into it, so going back to the home page takes two steps.
  browser.changeHash('#top')
  expect(stack.top()).toBe(chat)
  stack.back()
  browser.settle()
  expect(shown()).toEqual(['home'])
})

test('remembers a rewritten address in every entry, also after a reload', () => {
  const { browser, stack, reload } = openTab('/home')
  stack.push('/chat?launch=1')
  const chat = stack.top()
  stack.push('/pages/report/index')
  // The chat lies below the report, so the address bar must not change. The chat's own entry still
  // holds launch=1; only the address memory in the session storage knows better, and after the
  // reload it has the last word.
  stack.rewriteAddress('/chat?id=7', chat?.key)
  expect(browser.address()).toBe('/pages/report/index')

  browser.travel(-2)
  const { stack: reloaded } = reload()
  browser.travel(1)
  expect(reloaded.top()).toMatchObject({ key: chat?.key, fullPath: '/pages/chat/index?id=7' })
  expect(browser.address()).toBe('/chat?id=7')
})

test('rewrites a page that was closed meanwhile, and never another page', () => {
  const { browser, stack, shown } = openTab('/home')
  stack.push('/chat?launch=1')
  const key = stack.top()?.key
  browser.travel(-1)
  // Without a key this means the home page, now on top. Its path isn't the chat's, so nothing
  // happens. With the chat's key the address is remembered, though no open page has that key, and
  // Forward picks it up.
  stack.rewriteAddress('/chat?id=7')
  expect(shown()).toEqual(['home'])
  stack.rewriteAddress('/chat?id=7', key)
  browser.travel(1)
  expect(shown()).toEqual(['home', 'chat?id=7'])
})
