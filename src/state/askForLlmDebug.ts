import { quietApiClient } from '@/api/apiClient.ts'
import { useLlmIoDebugStore } from './llmIoDebugStore.ts'
import { waitForHydration } from './waitForHydration.ts'

/** Only a development server offers to show what the model was told. */
export async function askForLlmDebug() {
  await waitForHydration(useLlmIoDebugStore.persist)
  const health = await quietApiClient.health().catch(() => null)
  useLlmIoDebugStore.getState().setLlmDebugAvailable(health?.env === 'dev')
}
