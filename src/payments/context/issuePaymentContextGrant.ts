import { apiConfig } from '@/platform/http/apiConfig.ts'
import { httpClient } from '@/platform/http/httpClient.ts'

export type ContextGrantRequest = { clientPaymentVersion: string } & (
  | { authCode: string }
  /** For a shell without an account at WeChat: it may only hand payments over to the mini-program. */
  | { handoffOnly: true }
)

/** Goes past the session refresh: an authorisation code works only once, so a repeat could never succeed. */
export async function issuePaymentContextGrant(body: ContextGrantRequest): Promise<unknown> {
  const { data } = await httpClient.request({
    method: 'POST',
    url: `${apiConfig.baseUrl}/v1/payment/context-grants/android`,
    headers: { ...apiConfig.defaultHeaders },
    body,
    // The page that wants to pay says itself what is wrong.
    quiet: true,
  })
  return data
}
