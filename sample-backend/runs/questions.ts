/*
 * Plays scripts in which the master asks back or hands over to a tool of the client. Each one is
 * framed by begin and finish, and a question in between holds the run open through a resolver kept
 * in the account's chat.questions. Calling it with true leads to the next question or the closing
 * words, with false straight to finish.
 */
import { newClientId } from '@/shared/clientId.ts'
import type { Script, Turn } from './Turn.ts'

type Payload = Record<string, unknown>

async function begin({ run, mid }: Turn, opening: string) {
  run.open()
  run.emit('message.meta', { mid })
  run.emit('run_start')
  await run.say(opening)
}

function finish({ run }: Turn) {
  run.emit('run_done')
  run.commit()
}

/** False when another message came instead of the answer. */
async function ask({ account, run }: Turn, toolId: string, payload: Payload): Promise<boolean> {
  const request = { toolId, toolUseId: `ask-${newClientId()}`, payload }
  // Listed for as long as the question is open. Questions of a run are asked one at a time, so
  // emptying the list afterwards removes just this one.
  run.pendingInteractives.push(request)
  run.emit('message.interactive_request', { toolId, toolUseId: request.toolUseId, requestPayload: payload })
  // There is no timeout: the promise settles only when the stored function is called. startRun
  // does so with false when a newer message arrives in the same conversation.
  const isAnswered = await new Promise<boolean>(answer => {
    account.chat.questions.set(request.toolUseId, { conversationId: run.conversationId, answer })
  })
  run.pendingInteractives.length = 0
  return isAnswered
}

/** The master asks back, one thing after the other: the run stays open until the answers come. */
const question =
  (opening: string, toolId: string, ...payloads: Payload[]): Script =>
  async turn => {
    await begin(turn, opening)
    let isAnswered = true
    // Once an answer is false, &&= no longer calls ask. A false on the first prompt of askChoice
    // thus skips the second one, yet finish still emits run_done and commits.
    for (const payload of payloads) isAnswered &&= await ask(turn, toolId, payload)
    if (isAnswered) await turn.run.say('好，我明白了。照你说的这一头看，路其实比你想的宽，先走一小步试试。')
    finish(turn)
  }

export const askChoice = question(
  '这件事有两条路，先告诉我你更在意哪一头。',
  'ask_choice',
  {
    prompt: '眼下你更在意的是？',
    options: [
      { id: 'steady', label: '稳稳当当，别出岔子' },
      { id: 'chance', label: '不想错过这次机会' },
      { id: 'family', label: '家里人怎么看' },
    ],
  },
  {
    prompt: '打算什么时候定下来？',
    options: [
      { id: 'soon', label: '就这几天' },
      { id: 'later', label: '再等等看' },
    ],
  },
)
export const askInput = question('光听这一句，我还看不清来龙去脉。', 'ask_input', {
  type: 'ask_input',
  hint: '把事情的前因说给我听',
  placeholder: '比如：什么时候开始的，谁先提的',
})
export const askHexagramQuestion = question('起卦要有一件具体的事。', 'liuyao.capture_question', {
  type: 'liuyao_capture_question',
  leadIn: '心里想着它，写成一句话。',
})

export const unclearPerson: Script = async turn => {
  const { self, contacts } = turn.account
  const people = [self, ...contacts].filter(person => person !== null)
  await begin(turn, '你说的是哪一位？')
  // With self and five contacts, the candidates are self and the first three contacts.
  const candidates = people.slice(0, 4).map(({ id, label }) => ({ id, label }))
  const id = `tool-${newClientId()}`
  turn.run.emit('message.tool_call', { id, name: 'bazi.pick_subject', args: { label: turn.text } })
  turn.run.emit('message.tool_result', { id, ok: true, data: { error: 'ambiguous', candidates } })
  finish(turn)
}

export const photoPage =
  (branch: 'face' | 'palm'): Script =>
  async turn => {
    await begin(turn, branch === 'face' ? '好，抬头看镜头，我看看气色。' : '把左手摊开，光线亮一些。')
    turn.run.emit('message.tool_call', {
      id: `tool-${newClientId()}`,
      name: 'guanxiang.launch',
      args: { branch },
    })
    finish(turn)
  }
