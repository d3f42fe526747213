import { apiCalls, quietApiCalls } from '../apiClient.ts'
import { createCommerceClient } from './createCommerceClient.ts'

/**
 * Everything that is paid or held. Apart from `apiClient`, because its strict checks are long:
 * they load with the first page that sells or counts something, not with the app.
 */
export const commerceClient = createCommerceClient(apiCalls)

/** For what runs in the background (polls, reminders, prefetches): its failures show no toast. */
export const quietCommerceClient = createCommerceClient(quietApiCalls)
