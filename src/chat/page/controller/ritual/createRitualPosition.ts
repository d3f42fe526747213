import { isRefusal } from '@/api/failures/requestFailures.ts'
import {
  completedRitual,
  isRitualComputing,
  parseRitualSnapshot,
  type RitualSnapshot,
} from '@/chat/engine/ritual/RitualSnapshot.ts'
import { RECONNECT_BACKOFF_BASE_MS, RECONNECT_BACKOFF_CAP_MS } from '@/chat/engine/runs/backgroundRuns.ts'
import { jobsOfRun } from '@/chat/engine/runs/PendingAsyncJob.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import { succeeds } from '@/shared/succeeds.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { findRitualLaunch, isLaunchOnItsWay, isLaunchTooOld, isRitualOnItsWay } from './ritualLaunch.ts'

/** How long a launch waits to hear whether another ritual goes on. */
const PATIENCE_MS = 10_000
/** Between two questions about a ritual that the server works on by itself. */
const COMPUTE_PAUSE_MS = 3000

/** For a user who begins something new while a ritual still waits for them. */
export const RITUAL_FIRST_TEXT = '上次的还没做完，做完或退出后再开始新的'

interface RitualPositionNeeds {
  /** The user leaves the ritual. True when the page itself has something to say about it. */
  answersExit: (skillId: string) => boolean
  /** The server knows that the user has left: the master may say something about it. */
  onExitHeard: () => void
  /** Fails when the server doesn't say which answers are being written: one of them may begin a ritual. */
  answersTold: () => Promise<unknown>
}

export type RitualPosition = ReturnType<typeof createRitualPosition>

/** Where the conversation's ritual stands. Whoever has to hear it from the server asks here. */
export function createRitualPosition(
  context: ChatControllerContext,
  { answersExit, onExitHeard, answersTold }: RitualPositionNeeds,
) {
  const { chat, clock, outbox, patchPage, quietApi, shownBinding, liveConversationId, useChatPage } = context
  /** Rituals that the user has left, but the server doesn't know it; and whether it shall keep silent about it. */
  const untoldExits = new Map<string, { silent: boolean }>()
  let telling: Promise<void> | null = null
  /** The newest question that is still to be answered. */
  let question: object | null = null
  let cancelRepeat = () => {}
  let cancelPatience = () => {}

  const shown = () => chat.getState().activeRitual

  /** Never a photo ritual: the server can't say where one stands. */
  async function read(workspaceId: string, conversationId: string): Promise<RitualSnapshot | null> {
    const { activeRitual } = await quietApi.getActiveRitual(workspaceId, conversationId)
    const ritual = parseRitualSnapshot(activeRitual)
    if (!ritual || ritual.skillId === GUANXIANG_SKILL_ID) return null
    if (!chat.getState().userAbortedRunIds.has(ritual.runId)) return ritual
    if (!untoldExits.has(ritual.runId)) untoldExits.set(ritual.runId, { silent: false })
    return null
  }

  /** Shows what the server says; fails when it says nothing. */
  async function recover() {
    const binding = shownBinding()
    const asked = shown()
    if (!binding || asked?.skillId === GUANXIANG_SKILL_ID) return
    const { workspaceId, conversationId } = binding
    const active = await read(workspaceId, conversationId)
    // The server has done its work: the screens play the end, and close the room. Who comes back has left it already.
    const isWatched = useChatPage.getState().ritualPosition === 'known'
    const isDone = !active && asked && isRitualComputing(asked) && isWatched
    // A ritual that has begun, moved on or ended meanwhile is known better here.
    if (liveConversationId() === conversationId && shown() === asked)
      chat.getState().setActiveRitual(isDone ? completedRitual(asked) : active)
  }

  /** Fails while a ritual that was asked for may still begin: until then the server tells of none. */
  async function settleLaunch() {
    const binding = shownBinding()
    const launch = findRitualLaunch(context)
    if (!binding || (!launch && (await succeeds(answersTold())))) return
    const { workspaceId, conversationId, agentInstanceId } = binding
    const runs = await quietApi.getInflightTurns(workspaceId, conversationId, agentInstanceId)
    if (!launch) return
    const { pendingAsyncJobs } = chat.getState()
    // An answer that only waits for its report begins nothing more.
    const mayBegin = runs.some(
      ({ isReportRun, runId }) => !isReportRun && jobsOfRun(pendingAsyncJobs, runId).length === 0,
    )
    const isAnswering = mayBegin && !isLaunchTooOld(launch, clock.now())
    if (isAnswering || isLaunchOnItsWay(launch, clock.now())) throw new Error('The ritual may still begin')
    // It can have begun as the other answer was on its way.
    await recover()
    if (launch.state === 'opening') outbox.messages.remove(launch)
  }

  async function tellExits() {
    const binding = shownBinding()
    if (!binding) return
    const { workspaceId, conversationId } = binding
    for (const [runId, options] of untoldExits) {
      const answer = await quietApi.abortRitual(workspaceId, conversationId, runId, options).catch(error => {
        if (!isRefusal(error)) throw error
      })
      if (liveConversationId() !== conversationId) return
      untoldExits.delete(runId)
      chat.getState().harvestTerminalReportRuns(parseRitualSnapshot(answer?.ritual))
      onExitHeard()
    }
  }

  function tellExitsOnce() {
    telling ??= tellExits().finally(() => {
      telling = null
    })
    return telling
  }

  async function ask(failures = 0) {
    const conversationId = liveConversationId()
    if (!conversationId || question) return
    cancelRepeat()
    const own = {}
    question = own
    const isAnswered = await succeeds(Promise.all([recover(), settleLaunch()]))
    if (own !== question) return
    question = null
    if (isAnswered) patchPage({ ritualPosition: 'known' })
    const isDone = isAnswered && (await succeeds(tellExitsOnce()))
    // What is on its way may begin any moment.
    if (!isDone && liveConversationId() === conversationId)
      askAgain(isRitualOnItsWay(context) ? 1 : failures + 1)
  }

  function askAgain(failures: number) {
    const pauseMs = Math.min(RECONNECT_BACKOFF_BASE_MS * 2 ** (failures - 1), RECONNECT_BACKOFF_CAP_MS)
    cancelRepeat()
    cancelRepeat = clock.after(pauseMs, () => find(failures))
  }

  /** Nothing to find while a ritual waits for the user, or plays its end. */
  function find(failures = 0) {
    const ritual = shown()
    if (!ritual || isRitualComputing(ritual)) void ask(failures)
  }

  /** A ritual may have begun elsewhere, which a launch would end: launches wait until the server has answered. */
  function holdLaunches() {
    patchPage({ ritualPosition: 'asked' })
    // An answer that is still on its way may be older than that ritual.
    question = null
    void ask()
    cancelPatience()
    cancelPatience = clock.after(PATIENCE_MS, () => {
      if (useChatPage.getState().ritualPosition === 'asked') patchPage({ ritualPosition: 'silent' })
    })
  }

  /** A ritual may have begun that nobody told of here. */
  function look() {
    if (shownBinding() && !shown()) holdLaunches()
    else find()
  }

  return {
    read,
    recover,
    /** Whether a ritual goes on, also one that was asked for a moment ago. */
    look,
    /** Ends once the server has said which ritual goes on, or hasn't for too long. */
    settled: () =>
      new Promise<void>(resolve => {
        const stop = useChatPage.subscribe(({ ritualPosition }) => {
          if (ritualPosition === 'asked') return
          stop()
          resolve()
        })
      }),

    /** The user gives the ritual up. */
    giveUp() {
      const { activeRitual, endActiveRitual, noteRunUserAborted } = chat.getState()
      if (!activeRitual) return
      const { runId, skillId } = activeRitual
      noteRunUserAborted(runId)
      untoldExits.set(runId, { silent: answersExit(skillId) })
      endActiveRitual()
      tellExitsOnce().catch(() => askAgain(1))
    },

    /** The page shows another conversation; null is a new one, without any ritual. */
    arrive(hasConversation: boolean) {
      if (hasConversation) holdLaunches()
      else patchPage({ ritualPosition: 'known' })
    },
    /** The page is in front again. */
    pageShown: look,
    leave() {
      question = null
      untoldExits.clear()
      cancelRepeat()
      cancelPatience()
    },
    chatChanged(
      { activeRitual, chat: { status }, contentConversationId, replayedRitualId }: ChatStoreState,
      before: ChatStoreState,
    ) {
      const isReplayed = replayedRitualId && replayedRitualId !== before.replayedRitualId
      // The line can break just as a ritual begins.
      const isFailed = status === 'error' && before.chat.status !== 'error'
      const isOver = before.activeRitual && !activeRitual
      const isHere = contentConversationId === before.contentConversationId
      // The server said nothing, and wasn't asked again while this one waited for the user.
      const isUntold = isOver && isHere && !question && useChatPage.getState().ritualPosition !== 'known'
      if (isReplayed || isFailed || isUntold) look()
      if (!activeRitual || activeRitual === before.activeRitual) return
      patchPage({ ritualPosition: 'known' })
      const launch = findRitualLaunch(context)
      if (launch) outbox.messages.remove(launch)
      cancelRepeat()
      if (isRitualComputing(activeRitual)) cancelRepeat = clock.after(COMPUTE_PAUSE_MS, () => find())
    },
  }
}
