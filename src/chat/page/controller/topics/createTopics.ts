import type { Scenario } from '@/api/profileEndpoints.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'

export type ChatTopics = ReturnType<typeof createTopics>

/** What the page suggests to talk about. */
export function createTopics({ patchPage }: ChatControllerContext) {
  return {
    /** Shows the question before it is sent. */
    openScenario: (scenario: Scenario) => patchPage({ layer: { kind: 'scenario', scenario } }),
  }
}
