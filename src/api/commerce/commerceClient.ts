import { quietApiCalls } from '../apiClient.ts'
import { createCommerceClient } from './createCommerceClient.ts'

/**
 * Everything that is paid or held. Apart from `apiClient`, because its strict checks are long:
 * they load with the first page that sells or counts something, not with the app.
 * No toast tells of its failures: whoever asks does, where it matters.
 */
export const quietCommerceClient = createCommerceClient(quietApiCalls)
