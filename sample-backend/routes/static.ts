import { serveStatic } from '@hono/node-server/serve-static'
import { type Context, Hono } from 'hono'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { ASSETS, PACKAGES } from '../core/folders.ts'

/** Long enough for one visit, short enough for whoever redraws a picture. */
const onFound = (_path: string, c: Context) => c.header('cache-control', 'public, max-age=600')

const FONTS = {
  '/fonts/ma-shan-zheng.woff2': '@fontsource/ma-shan-zheng/files/ma-shan-zheng-latin-400-normal.woff2',
  '/fonts/long-cang.woff2': '@fontsource/long-cang/files/long-cang-latin-400-normal.woff2',
  '/fonts/lxgw/style.css': 'lxgw-wenkai-webfont/lxgwwenkai-regular.css',
}

const STORE_PAGE = `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>微信小店</title><body style="font:18px/1.8 serif;text-align:center;padding-top:30vh">示例小店<br>平安符在这里出售`

/** Pictures, sounds and fonts, the files that people have sent, and the store outside the app. */
export const staticRoutes = new Hono<BackendEnv>()
  .get('/files/:id', c => {
    const file = c.get('world').findFile(c.req.param('id'))
    if (!file) return c.notFound()
    const savedAs = c.req.query('savedAs')
    return c.body(Buffer.from(file.bytes), 200, {
      'content-type': file.mimeType,
      // A browser keeps to the name of a link only for files of its own site.
      ...(savedAs && {
        'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(savedAs)}`,
      }),
    })
  })
  .put('/uploads/:id', async c => {
    // Its place was given out before: anything else is refused.
    const file = c.get('world').findFile(c.req.param('id'))
    if (!file) return c.notFound()
    file.bytes = new Uint8Array(await c.req.arrayBuffer())
    return c.body(null, 204)
  })
  .get('/store/fu', c => c.html(STORE_PAGE))
  .get('/images/*', serveStatic({ root: ASSETS, onFound }))
  .get('/audio/*', serveStatic({ root: ASSETS, onFound }))
  .get(
    '/fonts/lxgw/files/*',
    serveStatic({
      root: PACKAGES,
      onFound,
      rewriteRequestPath: path => path.replace('/fonts/lxgw', '/lxgw-wenkai-webfont'),
    }),
  )
for (const [path, file] of Object.entries(FONTS)) {
  staticRoutes.get(path, serveStatic({ path: `${PACKAGES}/${file}`, onFound }))
}
