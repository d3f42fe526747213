import { apiClient } from '@/api/apiClient.ts'
import { formatHttpErrorToast } from '@/api/failures/formatHttpErrorToast.ts'
import { isHandledByCaller } from '@/api/failures/requestFailures.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { currentAuthRedirectPath } from '@/platform/currentAuthRedirectPath.ts'
import { type AuthRefreshHooks, apiConfig } from '@/platform/http/apiConfig.ts'
import { type HttpRequest, setHttpErrorHandler } from '@/platform/http/httpClient.ts'
import { onStoredElsewhere } from '@/platform/kvStore.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { setUploadInlineTransport } from '@/platform/upload/uploadInline.ts'
import type { HttpError } from '@/shared/HttpError.ts'
import { LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { noteEndedLogin } from './endedLogin.ts'
import { startForgettingAuthors } from './keptForAuthor.ts'
import { forgetPreviousPerson, logoutReset } from './logout.ts'
import {
  currentSessionNumber,
  SESSION_STORAGE_KEY,
  type SessionStore,
  useSessionStore,
} from './sessionStore.ts'
import { syncInviteCode } from './syncInviteCode.ts'
import { applyThemeClass, useThemeStore } from './themeStore.ts'

/** Ties requests, session and app-wide stores together. Called once, before anything is drawn. */
export function startSessionWiring() {
  apiConfig.authRefresh = authRefresh
  setHttpErrorHandler(toastRequestError)
  setUploadInlineTransport(apiClient.uploadFileInline)

  const selectToken = ({ token }: SessionStore) => token
  useSessionStore.subscribe(selectToken, carryToken, { fireImmediately: true })
  useSessionStore.subscribe(forgetWhoWasHereBefore)
  startForgettingAuthors()
  useSessionStore.subscribe(selectToken, token => void syncInviteCode(token), { fireImmediately: true })
  onStoredElsewhere(SESSION_STORAGE_KEY, () => void followOtherTabs())
  useThemeStore.subscribe(({ theme }) => theme, applyThemeClass, { fireImmediately: true })
}

const authRefresh: AuthRefreshHooks = {
  sessionNumber: currentSessionNumber,
  getRefreshToken: () => useSessionStore.getState().refreshToken,
  onSessionRefreshed({ accessToken, refreshToken, actor }) {
    const { renewSession, setBoundOrg } = useSessionStore.getState()
    renewSession(actor.tavikUserId, accessToken, refreshToken)
    setBoundOrg(actor.boundOrgId)
  },
  onSessionInvalid() {
    const redirect = currentAuthRedirectPath()
    noteEndedLogin(redirect)
    logoutReset()
    notifier.toast('登录状态已失效，请重新登录')
    // An open login page knows its way back, its invitation, and what has been typed.
    const isLoginOpen = pageStack.pages().some(({ path }) => path === LOGIN_PAGE_PATH)
    if (!isLoginOpen) routeNavigator.replace(LOGIN_PAGE_PATH, { redirect })
  },
}

function carryToken(token: string | null) {
  if (token) apiConfig.defaultHeaders.Authorization = `Bearer ${token}`
  else delete apiConfig.defaultHeaders.Authorization
}

function forgetWhoWasHereBefore(session: SessionStore, previous: SessionStore) {
  // Signing out has emptied everything: what is there now was begun by whoever signs in.
  const isTakeover = previous.token !== null && session.token !== null
  const isLogin = session.sessionNumber !== previous.sessionNumber
  if (isTakeover && isLogin && session.humanId !== previous.humanId) forgetPreviousPerson(previous.humanId)
}

/** Tabs share one session: each renewal ends the tokens before it, and a logout is meant for all of them. */
async function followOtherTabs() {
  const stored = await useSessionStore.persist?.readStored()
  const { humanId, token, followStored } = useSessionStore.getState()
  followStored(stored)
  if (token && !useSessionStore.getState().token) forgetPreviousPerson(humanId)
}

/** A refused login is answered by the refresh, or ends the session with a message of its own. */
function toastRequestError(error: HttpError, { url }: HttpRequest) {
  if (error.status === 401 || isHandledByCaller(error, url)) return
  notifier.toast(formatHttpErrorToast(error, { dev: false }), { duration: 3000 })
}
