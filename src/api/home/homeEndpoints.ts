import type { ApiCalls } from '../apiCalls.ts'
import { parseHomeCast } from './parseHomeCast.ts'
import { parseHomeDailyGrowth } from './parseHomeDailyGrowth.ts'
import { parseHomeDailyKeywords } from './parseHomeDailyKeywords.ts'
import { parseHomeSanjie } from './parseHomeSanjie.ts'
import { parseHomeTopicRecall } from './parseHomeTopicRecall.ts'

export type SanjiePeriod = 'day' | 'month' | 'year'

/** The cards of the home page. */
export function homeEndpoints({ get }: ApiCalls) {
  return {
    getHomeDailyKeywords: async () => parseHomeDailyKeywords(await get('/v1/me/home/daily-keywords')),
    getHomeTopicRecall: async () => parseHomeTopicRecall(await get('/v1/me/home/recall-topic')),
    getHomeDailyGrowth: async () => parseHomeDailyGrowth(await get('/v1/me/home/daily-growth')),
    /** Null also when the request fails: the page then stands without this card. */
    getHomeCast: async () => {
      const body = await get('/v1/me/home/cast').catch(() => null)
      return parseHomeCast(body)
    },
    /** Null also when the request fails: the page then stands without this card. */
    getHomeSanjie: async (period: SanjiePeriod = 'year') => {
      const body = await get('/v1/me/home/sanjie', { query: { period } }).catch(() => null)
      return parseHomeSanjie(body)
    },
  }
}
