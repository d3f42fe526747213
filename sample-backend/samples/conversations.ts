/*
 * Builds the sample chats of one account out of small talk, stored reports and a few special
 * messages. seedConversations makes a writer bound to the ids of the user and the master; the talk
 * builders create messages with it, and saidFrom then gives them their times. The reports have to
 * exist before the chats, because the cards and their times are read from them. The main chat is
 * sorted at the end, since its three sources are added one after another and overlap in time.
 */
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
import { FAMILY_TALK, SMALL_TALK, type Talk } from './smallTalk.ts'

const HALF_MINUTE_MS = 30_000
export const MAIN_CONVERSATION_ID = 'conv-main'
export const FAMILY_CONVERSATION_ID = 'conv-family'
export const RUNNING_CONVERSATION_ID = 'conv-running'

/**
 * The user's opening line for each report type. The Record type makes a newly added report type a
 * compile error here until it has a line.
 */
const ASKED_FOR: Record<StoredReport['reportType'], string> = {
  bazi: '我想排个八字。',
  liuyao: '我想起一卦。',
  ceming: '我想测个名字。',
  hepan: '我想做八字合盘。',
  zeshi: '我想挑个好日子。',
  guanxiang: '我想看看面相手相。',
}

type Metadata = StoredMessage['metadata']

interface Speakers {
  userId: string
  masterId: string
}

/**
 * Derived from writerFor, so a new kind of speaker there reaches the talk builders without a
 * second declaration.
 */
type Writer = ReturnType<typeof writerFor>

function writerFor({ userId, masterId }: Speakers) {
  return {
    user: (text: string, metadata: Metadata = {}, blocks: ContentBlock[] = []) =>
      newMessage({ senderId: userId, content: [textBlock(text), ...blocks], metadata }),
    /** Several messages of one answer; cards and marks belong to the last. */
    master(texts: readonly string[], metadata: Metadata = {}, blocks: ContentBlock[] = []) {
      // One id for the whole answer ties its messages together: three texts become runId:0,
      // runId:1 and runId:2. Only the last one gets the blocks and the extra metadata, so an empty
      // list of texts yields no message and drops both.
      const runId = newClientId()
      return texts.map((text, seq) => {
        const isLast = seq === texts.length - 1
        return newMessage({
          id: `${runId}:${seq}`,
          senderId: masterId,
          content: [textBlock(text), ...(isLast ? blocks : [])],
          metadata: { runId, ...(isLast && { resonanceEligible: true, ...metadata }) },
        })
      })
    },
    system: (text: string, metadata: Metadata) =>
      newMessage({ senderId: 'system', content: [textBlock(text)], metadata }),
  }
}

/** What was said in one go, each message half a minute after the one before. */
function saidFrom(startedAt: string, messages: readonly StoredMessage[]): StoredMessage[] {
  // The messages are copied with a new createdAt, not changed in place. The offset grows with the
  // index, so the first keeps startedAt and the third comes 60 seconds later.
  const start = Date.parse(startedAt)
  return messages.map((message, i) => ({ ...message, createdAt: isoTime(start + i * HALF_MINUTE_MS) }))
}

function talk(write: Writer, [days, hour, question, ...answers]: Talk) {
  // Talk of day 0 is placed relative to now, so it can't land in the future whatever the hour.
  // Older talk gets a minute derived from its age, which varies the times yet stays the same on
  // each run: 9 days gives 63 % 60 = 3.
  const startedAt = days === 0 ? minutesAgo(35) : daysAgo(days, hour, (days * 7) % 60)
  return saidFrom(startedAt, [write.user(question), ...write.master(answers)])
}

/** A report with its card, as it came out of its ritual. */
function reportTalk(write: Writer, report: StoredReport) {
  const cast = castOf(report)
  // The cast cards go before the report card. Types without a cast contribute the report blocks
  // alone.
  const blocks = [
    ...(cast ? toolBlocks(cast.tool, cast.result) : []),
    ...toolBlocks(`${report.reportType}.report`, reportResult(report)),
  ]
  // Any access value other than 'unlocked' gets the words about opening the report with a card.
  const isOpen = report.access === 'unlocked'
  const words = isOpen ? '报告写好了，点开慢慢看。' : '报告写好了，用一张报告卡就能打开。'
  const question = write.user(ASKED_FOR[report.reportType])
  return saidFrom(report.generatedAt, [question, ...write.master([words], {}, blocks)])
}

/** The cards of a chart, a hexagram or a name, which come before their report. */
function castOf({ reportType, recap, sourceArtifactId = '' }: StoredReport): CastResult | null {
  // recap has a different shape for each report type, so the check on reportType must come before
  // the cast to that shape; the compiler doesn't verify the pairing.
  if (reportType === 'liuyao') return hexagramCast(recap)
  if (reportType === 'bazi') return chartCast(recap as Parameters<typeof chartCast>[0])
  if (reportType === 'ceming') return nameCast(recap as Parameters<typeof nameCast>[0], sourceArtifactId)
  return null
}

/** A rated answer, a quote, a picture and a safety notice. */
function specialTalk(write: Writer, photo: { id: string; size: number }): StoredMessage[] {
  const source = 'tavik-user-ui.chat'
  // Shared by the rated answer and the quote below, so that the quoted text matches the message
  // word for word.
  const said = '慢下来的人，才看得见路边的花。'
  const image: ContentBlock = {
    type: 'file',
    file_id: photo.id,
    name: '窗外.jpg',
    size: photo.size,
    mime_type: 'image/jpeg',
  }
  // Nine messages come out of this list, the last one four minutes after the first. The score
  // lands on the second text of the first answer, because the writer puts metadata on the last
  // message of a run.
  return saidFrom(daysAgo(6, 21, 40), [
    write.user('老师，您觉得我最近有变化吗？'),
    ...write.master(['你最近说话比从前慢了半拍，这是好事。', said], { feedback: { resonanceScore: 5 } }),
    write.user('这句话我记下来了。', {
      source,
      quote: { kind: 'message', authorRole: 'assistant', text: said },
    }),
    ...write.master(['记在心里就好，不必时时拿出来看。']),
    write.user(
      '书房窗外的竹子，今早拍的。',
      { source, attachments: [{ fileId: photo.id, mimeType: 'image/jpeg' }] },
      [image],
    ),
    ...write.master(['竹子空心，风来就弯，风过又直。看久了，人也会松一些。']),
    write.user('有时候觉得，活着真没意思。'),
    write.system('听到你这样说，我很担心你。如果心里难受，现在就有人愿意听你说话。', {
      source: 'detection-gap-sweep-intervention',
      mode: 'crisis',
      crisisLevel: 'elevated',
      referrals: [{ type: 'hotline', label: '全国统一心理援助热线', contact: '12356' }],
    }),
  ])
}

export function seedConversations(
  speakers: Speakers,
  reports: readonly StoredReport[],
  photo: { id: string; size: number },
): Conversation[] {
  const write = writerFor(speakers)
  // Superseded reports and those of the family conversation get no card in the main chat.
  const carded = reports.filter(one => one.status === 'active' && one.conversationId === MAIN_CONVERSATION_ID)
  const main = [
    ...SMALL_TALK.flatMap(one => talk(write, one)),
    ...carded.flatMap(one => reportTalk(write, one)),
    ...specialTalk(write, photo),
  ]
  // Only the main chat is sorted, by comparing createdAt as text, which relies on all times having
  // one format. The family chat keeps the order of FAMILY_TALK. The running chat holds a single
  // question from a minute ago and is flagged as awaiting its reply.
  return [
    {
      id: MAIN_CONVERSATION_ID,
      title: '和岑老师聊聊',
      isAgentDefault: true,
      messages: main.toSorted((a, b) => a.createdAt.localeCompare(b.createdAt)),
      unreadCount: 0,
    },
    {
      id: FAMILY_CONVERSATION_ID,
      title: '家里的事',
      isAgentDefault: false,
      messages: FAMILY_TALK.flatMap(one => talk(write, one)),
      unreadCount: 2,
    },
    {
      id: RUNNING_CONVERSATION_ID,
      title: '换工作这件事',
      isAgentDefault: false,
      messages: saidFrom(minutesAgo(1), [write.user('有家公司想让我过去，我该不该动？')]),
      unreadCount: 0,
      isAwaitingReply: true,
    },
  ]
}
