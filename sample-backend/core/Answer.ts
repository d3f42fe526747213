import type { CommerceClient } from '@/api/commerce/createCommerceClient.ts'
import type { ApiClient } from '@/api/createApiClient.ts'

type Client = ApiClient & CommerceClient

/** What the client reads after this call. Every route answers in its terms, so that the two can't drift. */
export type Answer<Call extends keyof Client> = Awaited<ReturnType<Client[Call]>>
