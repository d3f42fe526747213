import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { NETWORK_NOTICE_TEXT } from '@/platform/networkNotice.ts'
import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ChatAnswers } from '../answers/createAnswers.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import type { ChatSending } from '../sending/createSending.ts'
import type { UnsentRecording } from '../sending/createUnsentMessages.ts'
import type { Destination } from '../sending/unsentOnPage.ts'
import { createTalkPress } from './createTalkPress.ts'
import { loadOnce } from './loadOnce.ts'
import type { Reading } from './reading/createReading.ts'

const VOICE_INPUT_MODE_KEY = 'tavik.chat.voice-input-mode'
const AUTO_VOICE_PLAYBACK_KEY = 'tavik.chat.auto-voice-playback'

export type ChatVoice = ReturnType<typeof createVoice>

interface VoiceNeeds {
  answers: ChatAnswers
  composerPanel: ComposerPanel
  history: ChatHistory
  sending: ChatSending
}

/** Speaking instead of typing, and hearing instead of reading. The code for either comes when it is wanted. */
export function createVoice(context: ChatControllerContext, needs: VoiceNeeds) {
  const { chat, clock, kvStore, patchPage, requireLogin, tellMissingCode, useChatPage } = context
  const { answers, composerPanel } = needs
  /** Null until something is to be read aloud. */
  let reading: Reading | null = null

  const loadSpeaking = loadOnce(async () => {
    const [{ createSpeaking }, recorder] = await Promise.all([
      import('./speaking/createSpeaking.ts'),
      context.loadRecorder(),
    ])
    return createSpeaking(context, { ...needs, recorder })
  })
  const loadReading = loadOnce(async () => {
    const { createReading } = await import('./reading/createReading.ts')
    reading = createReading(context, { answers, player: context.player })
    return reading
  })
  const press = createTalkPress(context, { ...needs, loadSpeaking, silenceMaster: () => reading?.silence() })

  /** Only the next visit begins with the other choice, should this fail. */
  const remember = (key: string, choice: string) => void kvStore.set(key, choice).catch(() => {})

  function setVoiceInput(isVoiceInput: boolean) {
    patchPage({ isVoiceInput })
    // Ahead of the first press, which tries again should this fail.
    if (isVoiceInput) loadSpeaking().catch(() => {})
  }

  async function enableAutoVoice({ persist = true } = {}) {
    const tappedAtMs = clock.now()
    patchPage({ isAutoVoiceOn: true })
    if (persist) remember(AUTO_VOICE_PLAYBACK_KEY, 'on')
    try {
      const { arm } = await loadReading()
      if (useChatPage.getState().isAutoVoiceOn) arm()
    } catch {
      patchPage({ isAutoVoiceOn: false })
      if (persist) void tellMissingCode(NETWORK_NOTICE_TEXT, tappedAtMs)
    }
  }

  function disableAutoVoice({ persist = true } = {}) {
    patchPage({ isAutoVoiceOn: false })
    if (persist) remember(AUTO_VOICE_PLAYBACK_KEY, 'off')
    reading?.disarm()
  }

  /** What the user chose last, perhaps on another chat page. */
  async function restore() {
    const [inputMode, autoVoice] = await Promise.all([
      kvStore.get(VOICE_INPUT_MODE_KEY),
      kvStore.get(AUTO_VOICE_PLAYBACK_KEY),
    ])
    const { isAutoVoiceOn, isVoiceInput, talk } = useChatPage.getState()
    const wantsVoiceInput = inputMode === 'voice' && chat.getState().composing === ''
    if (wantsVoiceInput !== isVoiceInput && talk === 'idle') setVoiceInput(wantsVoiceInput)
    if ((autoVoice === 'on') === isAutoVoiceOn) return
    if (isAutoVoiceOn) disableAutoVoice({ persist: false })
    else await enableAutoVoice({ persist: false })
  }

  return {
    ...press,

    toggleVoiceInputMode() {
      const isVoiceInput = !useChatPage.getState().isVoiceInput
      if (isVoiceInput && !requireLogin(CHAT_PAGE_PATH)) return
      setVoiceInput(isVoiceInput)
      remember(VOICE_INPUT_MODE_KEY, isVoiceInput ? 'voice' : 'text')
      composerPanel.dispatch(
        isVoiceInput ? { type: 'collapse', reason: 'voice-mode' } : { type: 'close-panel' },
      )
    },

    /** A recording that couldn't be sent. */
    async speakAgain(message: UnsentRecording, to: Destination) {
      try {
        await (await loadSpeaking()).finishAgain(message, to)
      } catch {
        needs.sending.giveBack(message)
      }
    },

    /** Whether the master says his new answers aloud. */
    toggleAutoVoice() {
      if (useChatPage.getState().isAutoVoiceOn) disableAutoVoice()
      else void enableAutoVoice()
    },
    /** Says any message of the master, or ends that. */
    async readMessageAloud(message: ChatMessageRecord) {
      const tappedAtMs = clock.now()
      const loaded = await loadReading().catch(() => null)
      if (loaded) await loaded.readMessageAloud(message)
      else void tellMissingCode('语音播放失败', tappedAtMs)
    },

    restore,
    close: () => disableAutoVoice({ persist: false }),

    /** The page shows another conversation, or none. What was said already still arrives where it belongs. */
    leave() {
      if (useChatPage.getState().place.kind !== 'preparing') press.cancelVoiceRecording()
      reading?.leave()
    },
    chatChanged(state: ChatStoreState, before: ChatStoreState) {
      const { isVoiceInput, talk } = useChatPage.getState()
      // A text that comes back to the composer isn't left where nobody sees it.
      if (isVoiceInput && talk === 'idle' && state.composing && !before.composing) setVoiceInput(false)
      if (reading && SPOKEN_FIELDS.some(field => state[field] !== before[field])) reading.review()
    },
  }
}

/** What decides about the next word of the master. */
const SPOKEN_FIELDS = [
  'chat',
  'cannedTypingIds',
  'tailDrainingIds',
  'ritualReportRunIds',
  'verdictSettledRevision',
] as const
