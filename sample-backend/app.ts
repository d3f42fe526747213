import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { HTTPException } from 'hono/http-exception'
import type { BackendEnv } from './core/BackendEnv.ts'
import { requireSignIn } from './core/signedIn.ts'
import type { World } from './core/World.ts'
import { watchCalls } from './core/watchCalls.ts'
import { accountRoutes, signInRoutes } from './routes/account.ts'
import { profileRoutes } from './routes/profile.ts'
import { staticRoutes } from './routes/static.ts'
import { subjectRoutes } from './routes/subjects.ts'
import { telemetryRoutes } from './routes/telemetry.ts'
import { testRoutes } from './routes/testSwitches.ts'

export function createSampleApp(world: World) {
  const api = new Hono<BackendEnv>()
    .use(watchCalls)
    .get('/health', c => c.json({ status: 'ok', env: 'dev' }))
    .route('/v1/channel', signInRoutes)
    .route('/v1/public/telemetry', telemetryRoutes)
    .use('/v1/me/*', requireSignIn)
    .route('/v1/me', accountRoutes)
    .route('/v1/me/subjects', subjectRoutes)
    .route('/v1/me', profileRoutes)

  const app = new Hono<BackendEnv>()
    .use(async (c, next) => {
      c.set('world', world)
      await next()
    })
    // A picture may be cached from a plain request and asked for again by a canvas: it needs the header then too.
    .use(cors({ origin: origin => origin || '*', credentials: true, maxAge: 600 }))
    .route('/test', testRoutes)
    .route('/api', api)
    .route('/', staticRoutes)

  app.notFound(c => c.json({ code: 'NOT_FOUND', message: '没有找到', vars: {} }, 404))
  app.onError((error, c) => {
    if (error instanceof HTTPException) return error.getResponse()
    console.error(`[sample backend] ${c.req.method} ${c.req.path}`, error)
    return c.json({ code: 'SAMPLE_BACKEND_FAULT', message: '服务开小差了，请稍后再试', vars: {} }, 500)
  })
  return app
}
