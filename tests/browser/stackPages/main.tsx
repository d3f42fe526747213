/*
 * Starts the real page stack with a handful of sample routes and no other part of the app. The
 * stack gets its routes before the view is rendered, and its controls go on window, where browser
 * tests can call them.
 */
import '@/ui/styles.css'
import { createRoot } from 'react-dom/client'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { hideLoading, showLoading, showToast } from '@/pagestack/toast.ts'

/**
 * Shared by three routes, the one for unknown addresses included; NotePage is fetched when one of
 * them is first opened.
 */
const loadNote = () => import('./NotePage.tsx')

pageStack.start({
  routes: [
    { path: '/pages/note/index', shortPath: '/note', title: '笔记', load: loadNote },
    { path: '/pages/letter/index', title: '书信', load: loadNote },
    { path: '/pages/late/index', title: '迟到', load: () => import('./LatePage.tsx') },
    { path: '/pages/lost/index', title: '迷路', load: loadNote },
  ],
  // Encoding keeps the whole unknown address in one value: /x?a=1 becomes from=%2Fx%3Fa%3D1.
  notFound: url => `/pages/lost/index?from=${encodeURIComponent(url)}`,
})
Object.assign(window, { stack: { pageStack, showToast, showLoading, hideLoading } })

const root = document.getElementById('app')
if (root) createRoot(root).render(<PageStackView />)
