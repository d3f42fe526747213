import { defineConfig } from 'vitest/config'
import { alias } from './vite.config.ts'

export default defineConfig({
  resolve: { alias },
  test: {
    environment: 'happy-dom',
    include: ['{src,sample-backend,config,scripts,tests/unit}/**/*.test.{ts,tsx}'],
    restoreMocks: true,
  },
})
