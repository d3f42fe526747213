import { apiConfig } from '@/platform/http/apiConfig.ts'
import { httpClient } from '@/platform/http/httpClient.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'
import { path } from './requestParts.ts'

/**
 * Lets the server look for the days of an earlier cast anew, with the user's birth as it is now.
 * Each call has a report written: it is never repeated by itself, not even for a refreshed session.
 */
export async function recastZeshiReport(workspaceId: string, sourceArtifactId: string): Promise<PlainObject> {
  const { data } = await httpClient.request({
    url: apiConfig.baseUrl + path`/v1/workspaces/${workspaceId}/skills/zeshi/recast`,
    method: 'POST',
    headers: { ...apiConfig.defaultHeaders },
    body: { sourceArtifactId },
    quiet: true,
  })
  return asPlainObject(data) ?? {}
}
