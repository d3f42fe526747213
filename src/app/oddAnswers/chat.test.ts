/*
 * Visits the chat page with answer fields missing or null, one at a time.
 */
import { test } from 'vitest'
import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { startPages } from '../testing/startPages.tsx'

const { expectNoFieldNeeded } = startPages()

test(
  'the chat can be seen whatever field the server leaves out',
  () => expectNoFieldNeeded(CHAT_PAGE_PATH),
  300_000,
)
