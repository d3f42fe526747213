/*
 * Opens home twice per answer field tried, once without it and once with null.
 */
import { test } from 'vitest'
import { HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { startPages } from '../testing/startPages.tsx'

const { expectNoFieldNeeded } = startPages()

test(
  'home can be seen whatever field the server leaves out',
  () => expectNoFieldNeeded(HOME_PAGE_PATH),
  300_000,
)
