import type { DriveFileRecord, InlineFile } from '@/platform/upload/uploadInline.ts'
import { parseScenarioList } from '@/shared/chat/parseScenarioList.ts'
import type { ProfileIdentity, ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Gender } from '@/shared/Subject.ts'
import type { ApiCalls } from './apiCalls.ts'

export interface TrainingConsent {
  granted: boolean
  /** Null until the user has decided for the first time. */
  updatedAt: string | null
}

export interface SkillAvailability {
  /** Skill ids. Without a list all are enabled. */
  enabled?: string[]
  guanxiangEntryAllowed?: boolean
}

/** The master who talks to this user. */
export interface MasterAgent {
  /** The workspace of all his conversations. */
  spaceId: string
  /** The agent instance. */
  id: string
  actorId?: string | null
}

/** What the signed-in user has said about themself, and what is set up for them. */
export function profileEndpoints({ get, post, put }: ApiCalls) {
  return {
    getProfile: () => get<ProfileOverview>('/v1/me/profile/overview'),
    setMyGender: (gender: Gender) => put<{ gender: Gender }>('/v1/me/profile/gender', { gender }),
    /** Only the parts that are given change; an `avatarRef` of null takes the picture away. */
    updateProfileIdentity: ({
      displayName,
      avatarRef,
    }: {
      displayName?: string
      avatarRef?: string | null
    }) => put<ProfileIdentity>('/v1/me/profile/identity', { displayName, avatarRef }),
    completeOnboardingGuide: () =>
      post<{ onboardingGuideCompletedAt: string }>('/v1/me/onboarding/guide/complete'),

    getTrainingConsent: () => get<TrainingConsent>('/v1/me/privacy/training-consent'),
    updateTrainingConsent: ({ granted }: { granted: boolean }) =>
      put<TrainingConsent>('/v1/me/privacy/training-consent', { granted }),

    getMySkillAvailability: async (): Promise<SkillAvailability> => {
      const answer = await get<SkillAvailability | null>('/v1/me/skills/availability')
      return { ...answer, enabled: Array.isArray(answer?.enabled) ? answer.enabled : undefined }
    },
    getMyScenarios: async () => parseScenarioList(await get('/v1/me/scenarios')),
    resolveMyLaoshiAvatar: () => post<MasterAgent>('/v1/me/agents/laoshi-avatar'),
    getChatAvatarTitle: () => get<{ avatarTitle: string }>('/v1/me/chat/avatar-title'),

    uploadFileInline: ({ name, base64, mime, folderId }: InlineFile) =>
      post<DriveFileRecord>('/v1/me/drive/files/upload-inline', {
        name,
        base64,
        mime,
        folderId,
      }),
  }
}
