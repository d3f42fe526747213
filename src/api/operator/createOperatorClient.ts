import { HttpError } from '@/shared/HttpError.ts'
import type { ApiTransport } from '../apiCalls.ts'
import { agentEndpoints } from './agentEndpoints.ts'
import { creatorEndpoints } from './creatorEndpoints.ts'
import type { Fields } from './endpoint.ts'
import { financeEndpoints } from './financeEndpoints.ts'
import { operatorCalls } from './operatorCalls.ts'
import { orgSkuEndpoints } from './orgSkuEndpoints.ts'
import { paymentProviderEndpoints } from './paymentProviderEndpoints.ts'
import { peopleEndpoints } from './peopleEndpoints.ts'
import { reportCardEndpoints } from './reportCardEndpoints.ts'

const endpoints = {
  ...peopleEndpoints,
  ...financeEndpoints,
  ...reportCardEndpoints,
  ...orgSkuEndpoints,
  ...paymentProviderEndpoints,
  ...agentEndpoints,
  ...creatorEndpoints,
}

/**
 * The operator console's and the creator workspace's side of the server. The app has no page for either, and must
 * not import this.
 */
export function createOperatorClient(transport: ApiTransport) {
  const calls = operatorCalls(transport, endpoints)
  return {
    ...calls,
    async adminListReportCardActorProfiles({ actorIds }: { actorIds: readonly string[] }) {
      const known = [...new Set(actorIds.filter(Boolean))]
      return known.length > 0 ? calls.adminListReportCardActorProfiles({ actorIds: known }) : []
    },
    /** Null for a phone number that nobody has signed up with. */
    async adminResolveUser(fields: Fields) {
      try {
        return await calls.adminResolveUser(fields)
      } catch (error) {
        if (error instanceof HttpError && error.status === 404) return null
        throw error
      }
    },
  }
}
