import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import type { ChatSending } from '../sending/createSending.ts'
import type { Speaking } from './speaking/createSpeaking.ts'

const CANCEL_DISTANCE_PX = 72
/** A finger that leaves the button sooner has tapped it. */
const TAP_MS = 800
const START_FAILED_TEXT = '录音启动失败'

interface Press {
  startY: number | null
  startedAtMs: number
  isTap?: boolean
}

interface TalkPressNeeds {
  composerPanel: ComposerPanel
  history: ChatHistory
  sending: ChatSending
  loadSpeaking: () => Promise<Speaking>
  /** The microphone would hear the master, too. */
  silenceMaster: () => void
}

/** The finger on the hold-to-talk button. Whatever begins for a press is void once the finger has left. */
export function createTalkPress(
  context: ChatControllerContext,
  { composerPanel, history, sending, loadSpeaking, silenceMaster }: TalkPressNeeds,
) {
  const { clock, notifier, patchPage, requireLogin, tellMissingCode, useChatPage } = context
  let press: Press | null = null
  let speaking: Speaking | null = null

  const talk = () => useChatPage.getState().talk

  async function open(own: Press) {
    try {
      speaking = await loadSpeaking()
      const isAllowed = await speaking.mayRecord()
      if (own.isTap) notifier.toast('说话时间太短')
      if (press !== own || !isAllowed) return
      patchPage({ talk: 'recording' })
      await speaking.start()
    } catch {
      // Someone who has just refused the microphone had to lift the finger for it.
      if (press !== own && press !== null) return
      press = null
      patchPage({ talk: 'idle' })
      if (speaking) notifier.toast(START_FAILED_TEXT)
      else void tellMissingCode(START_FAILED_TEXT, own.startedAtMs)
    }
  }

  /** True when it was recording. */
  function endPress(): boolean {
    const wasRecording = talk() !== 'idle'
    press = null
    patchPage({ talk: 'idle' })
    return wasRecording
  }

  function discardRecording() {
    speaking?.cancel().catch(() => {})
  }

  function cancelVoiceRecording() {
    if (!endPress()) return
    discardRecording()
    notifier.toast('已取消发送')
  }

  return {
    startVoicePress(clientY: number | null) {
      if (!requireLogin(CHAT_PAGE_PATH) || talk() !== 'idle') return
      // Nobody speaks for a minute to learn then that it can't be sent.
      if (useChatPage.getState().place.kind !== 'preparing' && !sending.canSend()) return
      composerPanel.dispatch({ type: 'close-panel' })
      history.stickToBottom()
      silenceMaster()
      press = { startY: clientY, startedAtMs: clock.now() }
      void open(press)
    },

    trackVoicePressMove(clientY: number | null) {
      if (talk() === 'idle' || clientY === null || !press || press.startY === null) return
      patchPage({ talk: press.startY - clientY > CANCEL_DISTANCE_PX ? 'canceling' : 'recording' })
    },

    finishVoiceRecording() {
      if (talk() === 'canceling') return cancelVoiceRecording()
      if (press) press.isTap = clock.now() - press.startedAtMs < TAP_MS
      if (!endPress()) return
      const to = sending.destination()
      if (to) void speaking?.finish(to)
      else discardRecording()
    },

    cancelVoiceRecording,
  }
}
