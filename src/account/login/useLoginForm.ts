import { useCallback, useEffect, useReducer, useState } from 'react'
import type { ChannelConfig } from '@/api/accountEndpoints.ts'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { INITIAL_LOGIN_FORM, loginFormReducer } from './loginForm.ts'

/** The form, and what the server says about regions and gifts. */
export function useLoginForm() {
  const [form, dispatch] = useReducer(loginFormReducer, INITIAL_LOGIN_FORM)
  const [signupGrant, setSignupGrant] = useState<Partial<ChannelConfig['signupGrantCredits']>>()

  const loadConfig = useCallback(async (client = apiClient) => {
    dispatch({ type: 'regionsRequested' })
    try {
      const config = await client.getChannelPublicConfig()
      dispatch({ type: 'regionsAnswered', input: { config } })
      setSignupGrant(config?.signupGrantCredits)
    } catch {
      dispatch({ type: 'regionsAnswered', input: { failed: true } })
    }
  }, [])

  // The form says by itself what it lacks, where it matters.
  useEffect(() => void loadConfig(quietApiClient), [loadConfig])

  return { form, dispatch, signupGrant, reloadConfig: () => void loadConfig() }
}
