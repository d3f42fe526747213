/*
 * Builds one flat object of request methods by handing the same `calls` to twelve endpoint groups
 * and merging what they return. The groups don't know of each other, and no state is kept here.
 */
import { accountEndpoints } from './accountEndpoints.ts'
import type { ApiCalls } from './apiCalls.ts'
import { chatEndpoints } from './chatEndpoints.ts'
import { conversationEndpoints } from './conversationEndpoints.ts'
import { guanxiangEndpoints } from './guanxiangEndpoints.ts'
import { homeEndpoints } from './home/homeEndpoints.ts'
import { inviteEndpoints } from './inviteEndpoints.ts'
import { membershipEndpoints } from './membershipEndpoints.ts'
import { profileEndpoints } from './profileEndpoints.ts'
import { reportEndpoints } from './reportEndpoints.ts'
import { ritualEndpoints } from './ritualEndpoints.ts'
import { subjectEndpoints } from './subjectEndpoints.ts'
import { voiceEndpoints } from './voiceEndpoints.ts'

/**
 * Derived from the return value, so a method added to a group shows up here without being declared
 * twice.
 */
export type ApiClient = ReturnType<typeof createApiClient>

/** Every method sends one request and shows, retries and caches nothing: its caller decides. */
export function createApiClient(calls: ApiCalls) {
  // Later spreads win: if two groups used the same method name, the later one would silently
  // replace the earlier.
  return {
    ...accountEndpoints(calls),
    ...profileEndpoints(calls),
    ...subjectEndpoints(calls),
    ...inviteEndpoints(calls),
    ...homeEndpoints(calls),
    ...conversationEndpoints(calls),
    ...chatEndpoints(calls),
    ...voiceEndpoints(calls),
    ...ritualEndpoints(calls),
    ...guanxiangEndpoints(calls),
    ...reportEndpoints(calls),
    ...membershipEndpoints(calls),
  }
}
