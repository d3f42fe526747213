import type { ApiCalls } from '../apiCalls.ts'
import { parseReportCardBalance } from './parseReportCardBalance.ts'

/** Apart from what else concerns cards: home shows how many there are, and loads nothing more for it. */
export const cardBalanceEndpoint = ({ get }: ApiCalls) => ({
  getMyReportCardBalance: async () => parseReportCardBalance(await get('/v1/me/report-cards/balance')),
})
