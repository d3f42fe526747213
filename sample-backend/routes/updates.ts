/*
 * Plays the update server for native builds and web bundles, steered by the switch "update". The
 * bundle is zipped and hashed once at load, and that one hash serves as version, checksum and
 * download path, so the manifest and the served bytes agree.
 */
import { createHash } from 'node:crypto'
import { Hono } from 'hono'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { ownUrl } from '../core/ownUrl.ts'
import { storedZip } from '../updates/storedZip.ts'

const PAGE =
  '<!doctype html><html lang="zh-CN"><meta charset="utf-8"><title>塔维明途</title><p>新版本已经就位。</p></html>'
const bundle = storedZip('index.html', PAGE)
const sha256 = createHash('sha256').update(bundle).digest('hex')

/**
 * Under `hard` the minimum equals the latest build, so build 8999 is too old there, while `soft`
 * still supports it.
 */
const NATIVE_BUILDS = {
  soft: { latestBuild: 9000, minSupportedBuild: 1 },
  hard: { latestBuild: 9000, minSupportedBuild: 9000 },
}

/** Nothing is offered until a test asks for it: the switch "update" takes soft, hard or web. */
export const updateRoutes = new Hono<BackendEnv>()
  .get('/manifests/native-manifest.json', c => {
    // The switch is read without an account, so it acts for everyone.
    const kind = c.get('world').switchesOf(null).value('update')
    if (kind !== 'soft' && kind !== 'hard') return c.notFound()
    const notes = { latestVersionName: '9.0.0', releaseNotes: '聊天更顺手，报告读得更清楚。' }
    const entry = { ...NATIVE_BUILDS[kind], ...notes }
    return c.json({
      android: { ...entry, apkUrl: 'https://tavik.example/app.apk' },
      ios: { ...entry, appStoreUrl: 'https://tavik.example/ios' },
    })
  })
  .get('/manifests/:manifest{web-manifest-(android|ios)\\.json}', c => {
    const world = c.get('world')
    if (world.switchesOf(null).value('update') !== 'web') return c.notFound()
    const target = c.req.param('manifest').includes('ios') ? 'ios_app' : 'android_app'
    const manifest = {
      schemaVersion: 1,
      version: sha256,
      sourceRevision: sha256.slice(0, 40),
      url: ownUrl(c, `/app/bundles/${sha256}.zip`),
      sha256,
      minNativeBuild: 1,
      channel: 'dev',
      buildTarget: target,
      rolloutPercent: 100,
      releaseSequence: 1,
      signatureAlgorithm: 'RS256',
    }
    // The signature covers these `name=value` lines in the order the manifest's properties are
    // written, beginning with `schemaVersion=1`. Reordering, adding or renaming a property changes
    // the signed text.
    const lines = Object.entries(manifest).map(([name, value]) => `${name}=${value}\n`)
    return c.json({
      ...manifest,
      signature: world.updateKey.sign(`tavik-ota-manifest-v2\n${lines.join('')}`),
    })
  })
  .get(`/bundles/${sha256}.zip`, c =>
    c.body(new Uint8Array(bundle), 200, { 'content-type': 'application/zip' }),
  )
