import type { QueryFunctionContext } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'

/**
 * Only a first load tells of its failure. A refresh leaves on the page what is there, and often follows on a save: an
 * error right after it would read as if nothing had been saved.
 */
export const clientFor = ({ client, queryKey }: QueryFunctionContext, first = apiClient) =>
  client.getQueryData(queryKey) === undefined ? first : quietApiClient
