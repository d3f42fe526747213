/*
 * Creates one Android payment adapter for its importers, wrapped so that a recent context of the
 * same flow is shared rather than acquired again.
 */
import { settings } from '@config/settings'
import { createAndroidPaymentBuildAdapter } from './createAndroidPaymentBuildAdapter.ts'
import { issuePaymentContextGrant } from './issuePaymentContextGrant.ts'
import { shareRecentContext } from './shareRecentContext.ts'

export const paymentBuildAdapter = shareRecentContext(
  createAndroidPaymentBuildAdapter({
    transport: { issue: issuePaymentContextGrant },
    clientPaymentVersion: () => settings.clientPaymentVersion,
  }),
)
