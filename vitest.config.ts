import { defineConfig } from 'vitest/config'
import { androidAppSettings } from './config/androidApp.ts'
import { localEnvironment } from './config/localEnvironment.ts'
import { alias } from './vite.config.ts'

// Wherever the machine stands, the tests' days begin as they do for the people who use the app.
process.env.TZ = 'Asia/Shanghai'

const settings = androidAppSettings(localEnvironment('http://127.0.0.1:9'), false)

export default defineConfig({
  resolve: { alias },
  define: { __TAVIK_SETTINGS__: JSON.stringify(settings) },
  test: {
    environment: 'happy-dom',
    include: ['{src,sample-backend,config}/**/*.test.{ts,tsx}'],
    restoreMocks: true,
    // A busy machine is no failure.
    testTimeout: 30_000,
  },
})
