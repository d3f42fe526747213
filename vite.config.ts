import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export const alias = {
  '@': folder('./src'),
  '@config': folder('./config'),
  '@sample-backend': folder('./sample-backend'),
}

export default defineConfig({
  plugins: [react(), tailwindcss()],
  resolve: { alias },
  build: { target: 'es2022' },
})
