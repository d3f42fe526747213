/*
 * Measures how busy a slowed-down page is while a long answer streams in, first as bare React
 * text, then in the chat. A local server sends the same answer at the same pace to both. Each page
 * is opened and made ready first, and only then does `measureStream` slow it down, start the
 * answer and take readings at fixed moments. The chat is first given a long conversation with
 * cards, so that the answer arrives in a full page.
 */
import { createServer } from 'node:http'
import { setTimeout as wait } from 'node:timers/promises'
import { LONG_ANSWER } from './longAnswer.mjs'
import { openPhonePage, slowDown } from './slowPhone.mjs'

const PIECES = 1500
const PIECE_LENGTH = 4
const PIECES_PER_SECOND = 50
/**
 * 1500 pieces at 50 a second take 30 s, and at 4 characters each they make 6000 characters. The
 * bench prints both numbers as fixed text, so a change here needs one there.
 */
const SECONDS = PIECES / PIECES_PER_SECOND
/** The beginning and the end of the stream are compared. */
const PART_SECONDS = 5
const CONVERSATION_LENGTH = 200
/** The messages that are drawn, every second one with cards. */
const NEWEST = 40

/** The least that a page can do with a growing answer: text in React. */
export const PLAIN_TEXT_PAGE = `
  import { createElement, useEffect, useState } from 'react'
  import { createRoot } from 'react-dom/client'

  function Answer() {
    const [text, setText] = useState('')
    useEffect(() => {
      window.readAnswer = async url => {
        const { body } = await fetch(url)
        let rest = ''
        for await (const chunk of body.pipeThrough(new TextDecoderStream())) {
          const events = (rest + chunk).split('\\n\\n')
          rest = events.pop()
          for (const event of events) {
            const piece = event.startsWith('event: delta') && JSON.parse(event.split('data: ')[1]).text
            if (piece) setText(text => text + piece)
          }
        }
      }
    }, [])
    return createElement('p', { style: { whiteSpace: 'pre-wrap' } }, text)
  }
  createRoot(document.getElementById('app')).render(createElement(Answer))`

/** How busy a phone is while a long answer arrives, in the chat and as plain text. */
export async function measureStreaming({ browser, chatUrl, plainTextUrl, apiUrl, storedSession }) {
  const answer = await startAnswer()

  const plainPage = await openPhonePage(browser)
  await plainPage.goto(plainTextUrl)
  // `readAnswer` exists only once React has run the effect, which can be later than the page's
  // load.
  await plainPage.waitForFunction(() => window.readAnswer)
  // `void` drops the promise; `evaluate` would otherwise wait for the whole answer, and the
  // readings would start after its end.
  const plainText = await measureStream(plainPage, () =>
    plainPage.evaluate(url => void window.readAnswer(url), answer.url),
  )
  await plainPage.context().close()

  const chatPage = await openPhonePage(browser, storedSession)
  await openLongConversation(chatPage, { chatUrl, apiUrl, storedSession })
  // Only the completion request is led to the answer server; the other calls still reach the
  // backend.
  await chatPage.route('**/chat/completions', route => route.continue({ url: answer.url }))
  const chat = await measureStream(chatPage, async () => {
    await chatPage.getByTestId('chat.text-input').fill('今年该不该换工作？')
    await chatPage.getByTestId('chat.send-button').click()
    await chatPage.getByTestId('chat.typing-indicator').waitFor()
  })
  await chatPage.context().close()
  answer.close()
  return { plainText, chat }
}

async function openLongConversation(page, { chatUrl, apiUrl, storedSession }) {
  const messages = page.locator('[data-testid^="chat.message."]')
  await page.goto(chatUrl)
  await messages.last().waitFor()

  const ids = new URL(page.url()).searchParams
  const conversation = `${apiUrl}/v1/workspaces/${ids.get('workspaceId')}/conversations/${ids.get('conversationId')}`
  const headers = { authorization: `Bearer ${storedSession.token}` }
  const stock = await page.request.get(`${conversation}/messages?page=1&limit=1`, { headers })
  // With 12 messages in stock, 188 are added. A conversation that is already longer gives a
  // negative length, which `Array.from` treats as 0.
  const missing = CONVERSATION_LENGTH - (await stock.json()).total
  const added = Array.from({ length: missing }, (_, index) => ({
    role: index % 2 ? 'agent' : 'user',
    text: index % 2 ? '慢慢来，先把今晚这一件放下。' : '老师，我又想起那件事了。',
  }))
  await page.request.post(`${conversation}/onboarding-guide/messages`, { headers, data: { messages: added } })
  const told = await page.request.get(`${conversation}/messages?page=1&limit=${CONVERSATION_LENGTH}`, {
    headers,
  })
  // The route has to be in place before the reload, since the cards exist only in the answers it
  // rewrites, not in the backend.
  await addCards(page, (await told.json()).data)
  await page.reload()
  await messages.last().waitFor()
  // What a page does once, when it opens, isn't part of the answer.
  await wait(3000)
}

/** The master has made something with each of his newest messages: more copies of what he has made before. */
async function addCards(page, messages) {
  const made = messages
    .map(({ content }) => content.filter(({ type }) => type.startsWith('tool')))
    .filter(blocks => blocks.length > 0)
  // Goes round the messages that have tool blocks, of which there must be at least one. The detour
  // through JSON gives a deep copy in which ids can be made distinct: for index 3, `"tool-a"`
  // becomes `"tool-3-a"`. The second pattern looks for escaped quotes, because those ids sit in
  // JSON that is itself kept as a string.
  const copy = index =>
    JSON.parse(
      JSON.stringify(made[index % made.length])
        .replaceAll('"tool-', `"tool-${index}-`)
        .replaceAll(/(rtifactId|reportId)\\":\\"/g, `$&${index}-`),
    )
  await page.route(/\/messages\?.*page=1\b/, async route => {
    const response = await route.fetch()
    const answer = await response.json()
    for (const [index, { content }] of answer.data.slice(0, NEWEST).entries()) {
      // Indexes 0, 2, … 38 get copies 0 to 19, so no two messages share a copy's ids.
      if (index % 2 === 0) content.push(...copy(index / 2))
    }
    await route.fulfill({ response, json: answer })
  })
}

/** `begin` lets the answer arrive. */
async function measureStream(page, begin) {
  const busySeconds = await slowDown(page)
  await begin()
  // Watching starts after `begin`, so long tasks from sending the question aren't counted.
  await page.evaluate(() => {
    window.longestTaskMs = 0
    new PerformanceObserver(list => {
      for (const { duration } of list.getEntries()) {
        window.longestTaskMs = Math.max(window.longestTaskMs, duration)
      }
    }).observe({ type: 'longtask' })
  })
  const marks = []
  // These are pauses, not moments: 0, 5, 20 and 5 s put the marks at about 0, 5, 25 and 30 s.
  for (const seconds of [0, PART_SECONDS, SECONDS - 2 * PART_SECONDS, PART_SECONDS]) {
    await wait(seconds * 1000)
    marks.push({ busy: await busySeconds(), at: performance.now() / 1000 })
  }
  // Divides by the time that really passed, as a reading can come late: 2.5 busy seconds within 5
  // give 0.5.
  const share = (from, to) => (marks[to].busy - marks[from].busy) / (marks[to].at - marks[from].at)
  return {
    busy: share(0, 3),
    busyAtFirst: share(0, 1),
    busyAtLast: share(2, 3),
    longestTaskMs: await page.evaluate(() => window.longestTaskMs),
  }
}

/** Answers every call with the same long answer, piece by piece, as a single message. */
async function startAnswer() {
  const server = createServer(async (request, response) => {
    response.writeHead(200, {
      'content-type': 'text/event-stream',
      'access-control-allow-origin': request.headers.origin ?? '*',
    })
    const send = (event, data) =>
      response.write(`event: ${event}\ndata: ${JSON.stringify({ runId: 'long-answer', ...data })}\n\n`)
    const startedAt = performance.now()
    send('message.start')
    for (let index = 0; index < PIECES && !response.destroyed; index++) {
      // Each piece is timed from the start, not from the piece before, so delays don't add up:
      // piece 100 is due at 2000 ms, and a late one goes out without a pause.
      await wait(Math.max(0, startedAt + (index * 1000) / PIECES_PER_SECOND - performance.now()))
      send('delta', { text: LONG_ANSWER.slice(index * PIECE_LENGTH, (index + 1) * PIECE_LENGTH) })
    }
    send('message.complete')
    response.end('data: [DONE]\n\n')
  })
  await new Promise(resolve => server.listen(0, '127.0.0.1', resolve))
  return { url: `http://127.0.0.1:${server.address().port}/`, close: () => server.close() }
}
