import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import type { ChatSending } from '../sending/createSending.ts'
import { createTalkPress } from './createTalkPress.ts'
import { loadOnce } from './loadOnce.ts'

const VOICE_INPUT_MODE_KEY = 'tavik.chat.voice-input-mode'

interface VoiceNeeds {
  composerPanel: ComposerPanel
  history: ChatHistory
  sending: ChatSending
}

/** Speaking instead of typing. The code for it comes when it is wanted. */
export function createVoice(context: ChatControllerContext, needs: VoiceNeeds) {
  const { kvStore, patchPage, requireLogin, useChatPage } = context
  const { composerPanel } = needs

  const loadSpeaking = loadOnce(async () => {
    const [{ createSpeaking }, recorder] = await Promise.all([
      import('./speaking/createSpeaking.ts'),
      context.loadRecorder(),
    ])
    return createSpeaking(context, { ...needs, recorder })
  })
  const press = createTalkPress(context, { ...needs, loadSpeaking, silenceMaster() {} })

  function setVoiceInput(isVoiceInput: boolean) {
    patchPage({ isVoiceInput })
    // Ahead of the first press, which tries again should this fail.
    if (isVoiceInput) loadSpeaking().catch(() => {})
  }

  return {
    ...press,
    /** The page shows another conversation, or none. What was said already still arrives where it belongs. */
    leave() {
      if (useChatPage.getState().place.kind !== 'preparing') press.cancelVoiceRecording()
    },

    toggleVoiceInputMode() {
      const isVoiceInput = !useChatPage.getState().isVoiceInput
      if (isVoiceInput && !requireLogin(CHAT_PAGE_PATH)) return
      setVoiceInput(isVoiceInput)
      composerPanel.dispatch(
        isVoiceInput ? { type: 'collapse', reason: 'voice-mode' } : { type: 'close-panel' },
      )
      // Only the next visit begins with the other one.
      kvStore.set(VOICE_INPUT_MODE_KEY, isVoiceInput ? 'voice' : 'text').catch(() => {})
    },

    open() {
      void kvStore.get(VOICE_INPUT_MODE_KEY).then(mode => setVoiceInput(mode === 'voice'))
    },
  }
}
