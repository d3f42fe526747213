/*
 * Runs a real chat controller on in-memory stores, with a fake clock, player, recorder and server,
 * so that tests can drive the chat page without a device. startChatPage signs a user in and
 * gathers the dependencies; each call of open on its result builds a new controller from them, so
 * all openings share one chat store, clock and server. What the page does outwards lands in arrays
 * such as toasts, sounds and addresses. Time moves only through the fake clock, while answers that
 * are already due arrive through settle, so a test often needs both.
 */
import { createMasterContact } from '@/chat/engine/masterContact.ts'
import { normalizeVisibleText } from '@/chat/engine/messages/visibleText.ts'
import { createChatStore } from '@/chat/engine/store/createChatStore.ts'
import { createMicPermission } from '@/platform/audio/createMicPermission.ts'
import type { ImagePickerFile } from '@/platform/imagePicker.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import { memoryKv } from '@/state/memoryKv.ts'
import { createSessionStore } from '@/state/sessionStore.ts'
import { createAwaitedReports } from '../answers/awaitedReports.ts'
import type { ConversationRowModel } from '../conversations/conversationRows.ts'
import { createChatController } from '../createChatController.ts'
import { createOutbox } from '../sending/createOutbox.ts'
import { fakeChatServer, MASTER, WORKSPACE } from './fakeChatServer.ts'
import { fakePlayer } from './fakePlayer.ts'
import { fakeRecorder } from './fakeRecorder.ts'

const PROFILE = {
  contacts: [{ id: 'mother', label: '妈妈' }],
  onboardingGuideCompletedAt: '2026-01-01T00:00:00Z' as string | null,
} as ProfileOverview

/** Until every answer that is ready has arrived. */
const settle = () => new Promise<void>(resolve => setTimeout(resolve))

/** What outlives the app. */
const newPhone = () => ({ kvStore: memoryKv().kv, server: fakeChatServer() })

export type ChatApp = Awaited<ReturnType<typeof startChatPage>>

/** An app with a signed-in user, a server and a clock of its own. Its chat page can be opened again and again. */
export async function startChatPage({ isNew = false, phone = newPhone(), written = null as unknown } = {}) {
  // A copy for this app: completeGuide writes its date into it, and PROFILE must stay as it is for
  // the next app.
  const profile = { ...PROFILE, ...(isNew && { onboardingGuideCompletedAt: null }) }
  const { kvStore, server } = phone
  const clock = fakeClock()
  const chat = createChatStore({ clock })
  // The session has a store of its own, not the phone's, so a restart doesn't bring it back and
  // the user is signed in anew each time.
  const login = createSessionStore(memoryKv().kv)
  await settle()
  login.getState().setSession('human', 'token', 'refresh')

  const recorder = fakeRecorder(clock)
  const player = fakePlayer(clock)
  const toasts: string[] = []
  const sounds: string[] = []
  const appShowListeners = new Set<() => void>()
  // The page stack's address of the page: open sets it and rewriteAddress replaces it. The list
  // below gets only the rewrites, not the address the page was opened with.
  let address = ''
  const addresses: string[] = []
  const logoutCleanups = new Set<(humanId: string | null) => void>()
  const registerLogoutCleanup = (task: (humanId: string | null) => void) => {
    logoutCleanups.add(task)
    return () => void logoutCleanups.delete(task)
  }
  // The outbox hands its collector over through surviveReload and gets back what an earlier app
  // left, or null on a plain start. startAfresh calls the collector and passes the result on as
  // written.
  let collectWords: () => unknown = () => null
  const surviveReload = (collect: typeof collectWords) => {
    collectWords = collect
    return written
  }
  let topPage = 'page'
  let picked: ImagePickerFile[] = []
  let uploads = 0
  // Already resolved, so uploads go through at once until holdUploads puts a pending promise here.
  let uploadHeld = Promise.resolve()

  // The cast at the end switches off the type check: a dependency that the controller newly needs
  // must be added here by hand, or it is undefined when the test runs.
  const deps = {
    chat,
    login,
    clock,
    api: server.api,
    quietApi: server.api,
    chatStream: server.chatStream,
    masterContact: createMasterContact(server.api),
    profile: {
      load: async () => profile,
      completeGuide: server.answer('completeOnboardingGuide', () => {
        // load returns this same object, so a later load in this app finds the guide completed.
        profile.onboardingGuideCompletedAt = '2026-03-01T00:00:00Z'
      }),
    },
    outbox: createOutbox({ chat, kvStore, login, registerLogoutCleanup, surviveReload }),
    awaitedReports: createAwaitedReports({ chat, clock, kvStore, login }),
    apiConfig: { baseUrl: '', paymentClientSurface: '', defaultHeaders: {} },
    imagePicker: { pick: async () => picked },
    uploader: {
      upload: async () => {
        // The number is taken before the wait, so ids follow the order in which uploads began: two
        // held ones are file-1 and file-2, whichever is awaited first.
        uploads += 1
        const fileId = `file-${uploads}`
        await uploadHeld
        return { status: 200, headers: {}, data: { fileId, mimeType: 'image/png' } }
      },
    },
    chatSounds: { play: (name: string) => void sounds.push(name) },
    loadRecorder: async () => recorder,
    ensureShellMicPermission: createMicPermission(),
    // The suffix lets a test tell this message from an ordinary toast, as both land in the same
    // list.
    tellMissingCode: async (text: string) => void toasts.push(`${text}（没有代码）`),
    copyText: async () => {},
    player,
    notifier: { toast: (text: string) => void toasts.push(text), loading() {}, hideLoading() {} },
    kvStore,
    pageStack: {
      // The list has just the chat page, even while cover names another one as the top.
      pages: () => [{ key: 'page', fullPath: address }],
      top: () => ({ key: topPage }),
      rewriteAddress(url: string) {
        address = url
        addresses.push(url)
      },
    },
    onAppShow(listener: () => void) {
      appShowListeners.add(listener)
      return () => void appShowListeners.delete(listener)
    },
    requireLogin: () => login.getState().token !== null,
    registerLogoutCleanup,
  } as unknown as Parameters<typeof createChatController>[1]

  // Messages without visible text drop out, so a position here need not be the message's position
  // in the store.
  const texts = () =>
    chat
      .getState()
      .chat.messages.map(({ text }) => normalizeVisibleText(text))
      .filter(Boolean)

  async function open(query = {}) {
    // Set before the controller exists, so that it finds its own address from the start: open({ a:
    // '1' }) gives "/pages/chat/index?a=1". An earlier page isn't closed here; the test calls its
    // close.
    address = `/pages/chat/index?${new URLSearchParams(query)}`
    const controller = createChatController({ key: 'page', query }, deps)
    const close = controller.open()
    await settle()
    // Later entries win: the controller's own members replace those of the same name in its parts,
    // and the helpers below replace both.
    return {
      ...controller.history,
      ...controller.conversations,
      ...controller.sending,
      ...controller.voice,
      ...controller,
      close,
      page: controller.useChatPage.getState,
      /** The user types and taps "send". */
      write(text: string) {
        controller.sending.typeText(text)
        return controller.sending.submitComposer()
      },
      async switchTo(conversationId: string) {
        controller.conversations.pickConversation({
          conversationId,
          agentInstanceId: MASTER,
        } as ConversationRowModel)
        // settle doesn't move the fake clock, so timers due within 300 ms have to be run here
        // before their answers can be awaited.
        clock.advance(300)
        await settle()
      },
    }
  }

  return {
    /** `startChatPage({ phone: app.phone })` is a restart. */
    phone,
    server,
    clock,
    login,
    toasts,
    sounds,
    recorder,
    player,
    addresses,
    state: chat.getState,
    settle,
    open,
    /** The app starts anew by itself, as after a new version. */
    startAfresh: () => startChatPage({ phone, written: JSON.parse(JSON.stringify(collectWords())) }),
    /** What stands in the chat, the oldest first. */
    texts,
    /** The words in the composer, and those in the bar above it. */
    offered: () => [chat.getState().composing, chat.getState().pendingSendRetry?.text],
    // Sets what each later pick returns, until the next call. pick(10, 20) offers blob:0 with size
    // 10 and blob:1 with size 20; the File objects are empty, so only the size field tells the
    // size.
    pick(...sizes: number[]) {
      picked = sizes.map((size, index) => ({
        path: `blob:${index}`,
        type: 'image/png',
        size,
        originalFileObj: new File([], `${index}.png`),
      }))
    },
    /** Another page, which isn't a chat, covers the chat's or gives it free. */
    cover(isCovered: boolean) {
      topPage = isCovered ? 'other' : 'page'
    },
    /** After another app. */
    returnToApp() {
      for (const listener of appShowListeners) listener()
    },
    /** Pictures stay on their way until the answer is called. */
    holdUploads(): () => void {
      let release = () => {}
      // The promise runs its callback at once, so release is set before it can be called. An
      // upload that already waits keeps its earlier promise; once released, this one lets later
      // uploads straight through.
      uploadHeld = new Promise(resolve => {
        release = resolve
      })
      return () => release()
    },
    logout() {
      // The tasks are given the user's id, so they run before the session is cleared.
      for (const task of logoutCleanups) task(login.getState().humanId)
      login.getState().clear()
      chat.getState().resetChat()
    },
    place: { workspaceId: WORKSPACE, agentInstanceId: MASTER },
  }
}
