/*
 * Assembles the sample server from its route modules, with the sign-in check, CORS, the fallback
 * for unknown paths and error replies around them. The outer app puts the shared `world` into the
 * request context, then hands over to the test, API, update and static routes; the API is an app
 * of its own mounted under `/api`. Hono runs matching handlers in the order they are registered,
 * so the sequence of both chains decides what is public and which route answers first.
 */
import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { HTTPException } from 'hono/http-exception'
import type { BackendEnv } from './core/BackendEnv.ts'
import { requireSignIn } from './core/signedIn.ts'
import type { World } from './core/World.ts'
import { watchCalls } from './core/watchCalls.ts'
import { accountRoutes, signInRoutes } from './routes/account.ts'
import { cardRoutes } from './routes/cards.ts'
import { chatRoutes, interactiveRoutes } from './routes/chat.ts'
import { completionRoutes, replayRoutes } from './routes/chatStream.ts'
import { agentRoutes, conversationRoutes } from './routes/conversations.ts'
import { giftRoutes } from './routes/gifts.ts'
import { guanxiangRoutes } from './routes/guanxiang.ts'
import { homeRoutes } from './routes/home.ts'
import { membershipRoutes } from './routes/membership.ts'
import { messageRoutes } from './routes/messages.ts'
import { paymentGrantRoutes, paymentRoutes } from './routes/payments.ts'
import { profileRoutes } from './routes/profile.ts'
import { recastRoutes } from './routes/recast.ts'
import { reportRoutes } from './routes/reports.ts'
import { ritualRoutes } from './routes/rituals.ts'
import { sharedReportRoutes } from './routes/sharedReports.ts'
import { staticRoutes } from './routes/static.ts'
import { subjectRoutes } from './routes/subjects.ts'
import { telemetryRoutes } from './routes/telemetry.ts'
import { testRoutes } from './routes/testSwitches.ts'
import { updateRoutes } from './routes/updates.ts'
import { voiceRoutes } from './routes/voice.ts'

export function createSampleApp(world: World) {
  // Health, sign-in, telemetry and shared reports stand outside the guarded prefixes, so they
  // answer without a session. Each `requireSignIn` must come before the routes of its prefix, or
  // those would reply before the check runs. Several modules share `/v1/me` and
  // `/v1/workspaces/:workspace`; should two of them match the same path and method, the earlier
  // one gets it first.
  const api = new Hono<BackendEnv>()
    .use(watchCalls)
    .get('/health', c => c.json({ status: 'ok', env: 'dev' }))
    .route('/v1/channel', signInRoutes)
    .route('/v1/public/telemetry', telemetryRoutes)
    .route('/v1/shared-reports', sharedReportRoutes)
    .use('/v1/me/*', requireSignIn)
    .route('/v1/me', accountRoutes)
    .route('/v1/me/subjects', subjectRoutes)
    .route('/v1/me', profileRoutes)
    .route('/v1/me', agentRoutes)
    .route('/v1/me', reportRoutes)
    .route('/v1/me/home', homeRoutes)
    .route('/v1/me', cardRoutes)
    .route('/v1/me', membershipRoutes)
    .route('/v1/me', paymentRoutes)
    .route('/v1/me/report-card-gifts', giftRoutes)
    .use('/v1/payment/*', requireSignIn)
    .route('/v1/payment', paymentGrantRoutes)
    .use('/v1/workspaces/*', requireSignIn)
    .route('/v1/workspaces/:workspace', conversationRoutes)
    .route('/v1/workspaces/:workspace', messageRoutes)
    .route('/v1/workspaces/:workspace', chatRoutes)
    .route('/v1/workspaces/:workspace', replayRoutes)
    .route('/v1/workspaces/:workspace', ritualRoutes)
    .route('/v1/workspaces/:workspace', recastRoutes)
    .route('/v1/workspaces/:workspace', voiceRoutes)
    .route('/v1/workspaces/:workspace/skills/guanxiang', guanxiangRoutes)
    .use('/v2/*', requireSignIn)
    .route('/v2/workspaces', completionRoutes)
    .route('/v2/spaces', interactiveRoutes)

  // Shared by all requests to this app: it remembers the last Origin header seen, because opening
  // a page by its address normally sends none.
  let clientOrigin = ''
  const app = new Hono<BackendEnv>()
    .use(async (c, next) => {
      clientOrigin = c.req.header('origin') ?? clientOrigin
      // Must happen before `next`, so that the routes find the world in their context.
      c.set('world', world)
      await next()
    })
    // A picture may be cached from a plain request and asked for again by a canvas: it needs the header then too.
    .use(cors({ origin: origin => origin || '*', credentials: true, maxAge: 600 }))
    .route('/test', testRoutes)
    .route('/api', api)
    .route('/app', updateRoutes)
    .route('/', staticRoutes)

  // A browser opening an unknown page is sent to the same path on the client, so `/x?y=1` keeps
  // its query. Before any request has named an origin there is nowhere to send it, and it gets the
  // same JSON 404 as other callers.
  app.notFound(c => {
    // Invitations name this server, too: their pages are the client's.
    const isPage = c.req.header('accept')?.includes('text/html')
    const { pathname, search } = new URL(c.req.url)
    if (isPage && clientOrigin) return c.redirect(clientOrigin + pathname + search)
    return c.json({ code: 'NOT_FOUND', message: '没有找到', vars: {} }, 404)
  })
  // An HTTPException carries the reply its thrower chose, so it passes unlogged; anything else is
  // logged and hidden behind a general 500.
  app.onError((error, c) => {
    if (error instanceof HTTPException) return error.getResponse()
    console.error(`[sample backend] ${c.req.method} ${c.req.path}`, error)
    return c.json({ code: 'SAMPLE_BACKEND_FAULT', message: '服务开小差了，请稍后再试', vars: {} }, 500)
  })
  return app
}
