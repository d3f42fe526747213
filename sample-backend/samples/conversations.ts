import { newClientId } from '@/shared/clientId.ts'
import { daysAgo, isoTime, minutesAgo } from '../core/sampleTime.ts'
import { type CastResult, chartCast, hexagramCast, nameCast } from '../reports/castResults.ts'
import { reportResult } from '../reports/reportAnswers.ts'
import type { StoredReport } from '../reports/StoredReport.ts'
import {
  type ContentBlock,
  type Conversation,
  newMessage,
  type StoredMessage,
  textBlock,
  toolBlocks,
} from '../runs/StoredMessage.ts'
import { SMALL_TALK } from './smallTalk.ts'

const MAIN_LENGTH = 120
const MINUTE_MS = 60_000
export const MAIN_CONVERSATION_ID = 'conv-main'
export const FAMILY_CONVERSATION_ID = 'conv-family'
export const RUNNING_CONVERSATION_ID = 'conv-running'

const ASKED_FOR: Record<StoredReport['reportType'], string> = {
  bazi: '我想排个八字。',
  liuyao: '我想起一卦。',
  ceming: '我想测个名字。',
  hepan: '我想做八字合盘。',
  zeshi: '我想挑个好日子。',
  guanxiang: '我想看看面相手相。',
}

export interface Speakers {
  userId: string
  masterId: string
}

type Draft = Omit<StoredMessage, 'createdAt'>
type Writer = ReturnType<typeof writerFor>

function writerFor({ userId, masterId }: Speakers) {
  const draft = (senderId: string, content: ContentBlock[], more: Partial<Draft> = {}): Draft => {
    const { createdAt: _, ...message } = newMessage({ senderId, content, ...more })
    return message
  }
  return {
    user: (text: string, more?: Partial<Draft>) => draft(userId, [textBlock(text)], more),
    userWith: (blocks: ContentBlock[], more?: Partial<Draft>) => draft(userId, blocks, more),
    master(texts: readonly string[], blocks: ContentBlock[] = [], metadata: Record<string, unknown> = {}) {
      const runId = newClientId()
      return texts.map((text, seq) => {
        const isLast = seq === texts.length - 1
        const content = isLast ? [textBlock(text), ...blocks] : [textBlock(text)]
        return draft(masterId, content, {
          id: `${runId}:${seq}`,
          metadata: { runId, ...(isLast && { resonanceEligible: true, ...metadata }) },
        })
      })
    },
    system: (text: string, metadata: Record<string, unknown>) =>
      draft('system', [textBlock(text)], { metadata }),
  }
}

const talk = (write: Writer, [question = '', ...answers]: readonly string[]) => [
  write.user(question),
  ...write.master(answers),
]

/** Every kind of card, as it came out of its ritual. */
function cards(write: Writer, report: StoredReport) {
  const cast = castOf(report)
  const blocks = [
    ...(cast ? toolBlocks(cast.tool, cast.result) : []),
    ...toolBlocks(`${report.reportType}.report`, reportResult(report)),
  ]
  const words =
    report.access === 'unlocked' ? '报告写好了，点开慢慢看。' : '报告写好了，用一张报告卡就能打开。'
  return [write.user(ASKED_FOR[report.reportType]), ...write.master([words], blocks)]
}

/** The cards of a chart, a hexagram or a name, which come before their report. */
function castOf({ reportType, recap }: StoredReport): CastResult | null {
  if (reportType === 'liuyao') return hexagramCast(recap)
  if (reportType === 'bazi') return chartCast(recap as Parameters<typeof chartCast>[0])
  return reportType === 'ceming' ? nameCast(recap as Parameters<typeof nameCast>[0]) : null
}

function special(write: Writer, photo: { id: string; size: number }): Draft[] {
  const [first = write.user(''), ...rest] = write.master(
    ['你最近说话比从前慢了半拍，这是好事。', '慢下来的人，才看得见路边的花。'],
    [],
    {
      feedback: { resonanceScore: 5 },
    },
  )
  const quote = { kind: 'message', authorRole: 'assistant', text: '慢下来的人，才看得见路边的花。' }
  const image = {
    type: 'file',
    file_id: photo.id,
    name: '窗外.jpg',
    size: photo.size,
    mime_type: 'image/jpeg',
  }
  const attachments = [{ fileId: photo.id, mimeType: 'image/jpeg' }]
  return [
    write.user('老师，您觉得我最近有变化吗？'),
    first,
    ...rest,
    write.user('这句话我记下来了。', { metadata: { source: 'tavik-user-ui.chat', quote } }),
    ...write.master(['记在心里就好，不必时时拿出来看。']),
    write.userWith([textBlock('书房窗外的竹子，今早拍的。'), image], {
      metadata: { source: 'tavik-user-ui.chat', attachments },
    }),
    ...write.master(['竹子空心，风来就弯，风过又直。看久了，人也会松一些。']),
    write.user('有时候觉得，活着真没意思。'),
    write.system('听到你这样说，我很担心你。如果心里难受，现在就有人愿意听你说话。', {
      source: 'detection-gap-sweep-intervention',
      mode: 'crisis',
      crisisLevel: 'elevated',
      referrals: [{ type: 'hotline', label: '全国统一心理援助热线', contact: '12356' }],
    }),
  ]
}

/** Spreads the messages over the last weeks: a few minutes within a talk, a day or so between them. */
function dated(groups: Draft[][], lastMinutesAgo: number): StoredMessage[] {
  let at = Date.parse(minutesAgo(lastMinutesAgo))
  const times = groups.toReversed().map(group => {
    const own = group.toReversed().map(() => {
      at -= 2 * MINUTE_MS
      return isoTime(at)
    })
    at -= 17 * 60 * MINUTE_MS
    return own.reverse()
  })
  times.reverse()
  return groups.flatMap((group, i) =>
    group.map((message, k) => ({ ...message, createdAt: times[i]?.[k] ?? daysAgo(0) })),
  )
}

export function seedConversations(
  speakers: Speakers,
  reports: readonly StoredReport[],
  photo: { id: string; size: number },
): Conversation[] {
  const write = writerFor(speakers)
  const carded = reports.filter(one => one.status === 'active' && one.conversationId === MAIN_CONVERSATION_ID)
  const cardGroups = carded.map(one => cards(write, one))
  const talks = SMALL_TALK.map(lines => talk(write, lines))
  const extra = special(write, photo)
  const missing = MAIN_LENGTH - [...cardGroups, ...talks, extra].flat().length
  const fillers = Array.from({ length: Math.max(0, Math.ceil(missing / 2)) }, (_, i) =>
    talk(write, FILLERS[i % FILLERS.length] ?? []),
  )
  const groups = interleave([...fillers, ...talks.slice(0, -4)], cardGroups)
  const main = dated([...groups, extra, ...talks.slice(-4)], 35).slice(-MAIN_LENGTH)

  for (const [i, report] of carded.entries()) {
    const lastId = cardGroups[i]?.at(-1)?.id
    report.generatedAt = main.find(message => message.id === lastId)?.createdAt ?? report.generatedAt
  }

  return [
    { id: MAIN_CONVERSATION_ID, title: '和岑老师聊聊', isAgentDefault: true, messages: main, unreadCount: 0 },
    {
      id: FAMILY_CONVERSATION_ID,
      title: '家里的事',
      isAgentDefault: false,
      messages: dated([talk(write, SMALL_TALK[6] ?? []), talk(write, SMALL_TALK[7] ?? [])], 60 * 50),
      unreadCount: 2,
    },
    {
      id: RUNNING_CONVERSATION_ID,
      title: '换工作这件事',
      isAgentDefault: false,
      messages: dated([[write.user('有家公司想让我过去，我该不该动？')]], 1),
      unreadCount: 0,
      isAwaitingReply: true,
    },
  ]
}

const FILLERS = [
  ['早，老师。', '早。今日宜慢，先喝口热水再出门。'],
  ['午饭吃什么好？', '想吃的那一样，别问第二遍。'],
  ['下班了，好累。', '辛苦了。把包放下，坐五分钟，什么都不做。'],
  ['今晚月亮很圆。', '替我多看两眼。'],
]

function interleave(many: Draft[][], few: Draft[][]) {
  const every = Math.max(1, Math.floor(many.length / (few.length + 1)))
  return many.flatMap((group, i) => {
    const card = (i + 1) % every === 0 ? few[(i + 1) / every - 1] : undefined
    return card ? [group, card] : [group]
  })
}
