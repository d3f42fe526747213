/*
 * Gathers the app's stores, API clients, device services and navigation functions into one object,
 * from which the chat page's logic takes what it needs. The outbox, the awaited reports and the
 * microphone permission are made right here, once, when the module is first imported, so all users
 * of the object share them. The outbox and the awaited reports get the same chat store, session
 * store and key-value storage that the object itself offers, so they work on one state with the
 * rest of the page. The recorder is the exception in timing: its code is imported only when
 * loadRecorder is called.
 */
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { masterContact } from '@/chat/engine/masterContact.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { requireLogin } from '@/navigation/requireLogin.ts'
import { onAppShow } from '@/pagestack/appEvents.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { audioPlayer } from '@/platform/audio/audioPlayer.ts'
import { chatSounds } from '@/platform/audio/chatSounds.ts'
import { createMicPermission } from '@/platform/audio/createMicPermission.ts'
import { chatStream } from '@/platform/chatStream/chatStream.ts'
import { copyText } from '@/platform/clipboard.ts'
import { apiConfig } from '@/platform/http/apiConfig.ts'
import { imagePicker } from '@/platform/imagePicker.ts'
import { kvStore } from '@/platform/kvStore.ts'
import { notifier } from '@/platform/notifier.ts'
import { tellMissingCode } from '@/platform/tellMissingCode.ts'
import { uploader } from '@/platform/upload/uploader.ts'
import { clock } from '@/shared/clock.ts'
import { completeOnboardingGuide, loadProfileMe } from '@/state/hooks/profileHooks.ts'
import { registerLogoutCleanup } from '@/state/logout.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { surviveReload } from '@/state/wordsOverReload.ts'
import { createAwaitedReports } from './answers/awaitedReports.ts'
import { createOutbox } from './sending/createOutbox.ts'

/** All that the chat page's logic needs of the app; tests bring their own. */
export const chatControllerDeps = {
  chat: useChatStore,
  login: useSessionStore,
  api: apiClient,
  /** For what the user didn't ask for: its failures show no general toast. */
  quietApi: quietApiClient,
  apiConfig,
  masterContact,
  profile: { load: loadProfileMe, completeGuide: completeOnboardingGuide },
  outbox: createOutbox({
    chat: useChatStore,
    kvStore,
    login: useSessionStore,
    registerLogoutCleanup,
    surviveReload,
  }),
  awaitedReports: createAwaitedReports({ chat: useChatStore, clock, kvStore, login: useSessionStore }),
  chatStream,
  uploader,
  imagePicker,
  chatSounds,
  player: audioPlayer,
  /** Once it has been allowed, no visit to the chat asks again. */
  ensureShellMicPermission: createMicPermission(),
  /** Comes with its first use. */
  loadRecorder: () => import('@/platform/audio/audioRecorder.ts').then(code => code.audioRecorder),
  notifier,
  tellMissingCode,
  copyText,
  kvStore,
  clock,
  pageStack,
  requireLogin,
  onAppShow,
  registerLogoutCleanup,
}

/**
 * Derived from the object, so there is no second list to keep in step: an entry added above is at
 * once required of each object typed as ChatControllerDeps.
 */
export type ChatControllerDeps = typeof chatControllerDeps
