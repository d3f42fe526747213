/*
 * Plays the hexagram ritual in a browser twice: once to a finished report despite a reload and
 * failed requests, once through invalid tosses until it closes. Waits inside the ritual are
 * skipped with room.passTime, and page.clock.resume() comes before the steps that depend on the
 * server's answer. Progress has to survive outside the page, since both tests reload it midway or
 * at the end.
 */
import { expect, test } from '@playwright/test'
import { HexagramRoom } from './pages/HexagramRoom.ts'

test('a hexagram comes together line by line, though the app is closed and the network fails in between', async ({
  page,
}) => {
  const room = await HexagramRoom.ask(page, ' 今年我能不能升职？ ')
  const { account, answers } = room.chat
  const given: unknown[] = []
  // The event fires when a request leaves, so an answer of 500 doesn't keep its body out of the
  // list. Bodies without a result are skipped.
  page.on('request', request => {
    const { result } = request.url().endsWith('/advance') ? request.postDataJSON() : {}
    if (result) given.push(result)
  })
  await room.pray()
  await room.toss('yang', 'invalid')
  await expect(room.part('dagua-result')).toHaveText('无效，再摇一次')
  // A lost report of a line isn't lost for good: the next one brings it along.
  await account.trouble({ name: 'fail', path: '/advance', status: 500, times: 1 })
  await room.toss('yin', 'yin')
  await expect(room.part('dagua-progress')).toHaveText('第 4 / 6 爻')

  await page.reload()
  await expect(room.part('dagua-progress')).toHaveText('第 4 / 6 爻')
  await expect(room.part('ask-card-question')).toHaveText('「今年我能不能升职？」')
  await room.toss('yang', 'yang', 'yin')
  await expect(room.part('dagua-progress')).toHaveText('六爻俱全')
  await room.passTime(1000)
  await expect(room.part('dice-title')).toHaveText('安 世 应')

  await account.trouble({ name: 'fail', path: '/advance', status: 500, times: 1 })
  await room.throwDie(2)
  await expect(page.getByText('网络不稳，请重试')).toBeVisible()
  await room.throwDie(5)
  await expect(room.part('dice-title')).toHaveText('定 动 爻')
  await room.throwDie(1)
  await expect(room.part('ritual-phase-title')).toHaveText('装 卦')
  await room.passTime(7500)
  await expect(room.part('ritual-phase-title')).toHaveText('断 卦')
  await room.passTime(6000)
  await expect(room.chat.part('ritual.fullscreen')).toHaveCount(0)
  // Yang is 1 and yin 0, and the invalid toss adds nothing, which gives 1, 0, 0, 1, 1, 0. The
  // question arrives without its outer spaces. shiNum 2 is listed though its request failed, and 5
  // is the repeated throw.
  expect(given).toEqual([
    { question: '今年我能不能升职？' },
    { lines: [1, 0, 0, 1, 1, 0] },
    { shiNum: 2 },
    { shiNum: 5 },
    { dongNum: 1 },
  ])
  await page.clock.resume()
  await expect(answers.last()).toContainText('报告写好了')
  expect((await account.reports())[0]).toMatchObject({ skillName: 'skill.liuyao' })
})

test('whoever throws in vain comes to rest first, and is asked to come another day in the end', async ({
  page,
}) => {
  const room = await HexagramRoom.ask(page, '走丢的猫，还会回到我身边吗？')
  await room.pray()
  await room.toss('invalid', 'invalid', 'invalid', 'invalid', 'invalid', 'invalid')
  const calm = room.part('invalid-calm-confirm')
  // With force the tap goes out without waiting for the button to be ready, so it comes too early
  // and must not end the rest.
  await calm.tap({ force: true })
  await expect(room.part('invalid-calm')).toContainText('已连续 6 次无效')
  await room.passTime(11_000)
  await calm.tap()
  await room.passTime(500)
  await room.toss('invalid', 'invalid', 'invalid')
  // A click, since a busy machine draws the blur so slowly that it can take a tap for a long press.
  await room.part('invalid-ended-confirm').click()
  // The server hears of the last toss first, however long that takes.
  await page.clock.resume()
  await expect(room.chat.part('ritual.fullscreen')).toHaveCount(0)
  await page.reload()
  // An empty page has no ritual either, so the messages must stand before its absence proves
  // anything.
  await expect(room.chat.messages.last()).toBeVisible()
  await expect(room.chat.part('ritual.fullscreen')).toHaveCount(0)
})
