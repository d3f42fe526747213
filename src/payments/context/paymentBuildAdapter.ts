import { settings } from '@config/settings'
import { createAndroidPaymentBuildAdapter } from './createAndroidPaymentBuildAdapter.ts'
import { issuePaymentContextGrant } from './issuePaymentContextGrant.ts'

export const paymentBuildAdapter = createAndroidPaymentBuildAdapter({
  transport: { issue: issuePaymentContextGrant },
  clientPaymentVersion: () => settings.clientPaymentVersion,
})
