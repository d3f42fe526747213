import { apiConfig } from '@/platform/http/apiConfig.ts'
import { httpClient } from '@/platform/http/httpClient.ts'
import { withSessionRefresh } from '@/platform/http/sessionRefresh.ts'
import { createApiCalls } from './apiCalls.ts'
import { createApiClient } from './createApiClient.ts'

const transport = { http: httpClient, config: apiConfig, withSessionRefresh }

const apiCalls = createApiCalls(transport, { quiet: false })
export const quietApiCalls = createApiCalls(transport, { quiet: true })

export const apiClient = createApiClient(apiCalls)

/** For what runs in the background (polls, reminders, prefetches): its failures show no toast. */
export const quietApiClient = createApiClient(quietApiCalls)
