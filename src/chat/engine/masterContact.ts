import { quietApiClient } from '@/api/apiClient.ts'
import type { ApiClient } from '@/api/createApiClient.ts'
import { textOf } from '@/shared/looseFields.ts'
import { registerPersonalData } from '@/state/logout.ts'
import type { ChatBinding } from './ChatBinding.ts'

export type MasterContact = ReturnType<typeof createMasterContact>

/** Who the user's master is and where they talk. It is asked once a login: the chat then opens at once. */
export function createMasterContact(
  api: Pick<ApiClient, 'resolveMyLaoshiAvatar' | 'getOrCreateAgentConversation' | 'getChatAvatarTitle'>,
) {
  const title = rememberAnswer(api.getChatAvatarTitle)
  const agent = rememberAnswer(api.resolveMyLaoshiAvatar)
  const conversation = rememberAnswer(async () => {
    const { spaceId, id } = await agent.ask()
    return api.getOrCreateAgentConversation(spaceId, id)
  })

  function forget() {
    title.forget()
    agent.forget()
    conversation.forget()
  }

  return {
    forget,

    /** What the user calls him; empty where the server doesn't know. */
    avatarTitle: async () => textOf((await title.ask())?.avatarTitle),

    /** The conversation that every user has with the master from the beginning. */
    async defaultBinding(): Promise<ChatBinding> {
      const [{ spaceId, id }, { conversation: main }] = await Promise.all([agent.ask(), conversation.ask()])
      return { workspaceId: spaceId, conversationId: main.id, agentInstanceId: id }
    },

    /** Marks his messages in the history. Without it his words would pass for the user's own. */
    async agentActorId(): Promise<string> {
      const { actorId } = await agent.ask()
      if (actorId) return actorId
      const { members } = await conversation.ask()
      const member = members.find(({ actorType }) => actorType === 'agent')
      if (member?.actorId) return member.actorId
      forget()
      throw new Error('The master has no actor id')
    },
  }
}

/** One request for all who ask; a failure is asked again. */
function rememberAnswer<T>(request: () => Promise<T>) {
  let answer: Promise<T> | null = null
  return {
    forget() {
      answer = null
    },
    ask(): Promise<T> {
      if (answer) return answer
      const own = request()
      answer = own
      own.catch(() => {
        if (answer === own) answer = null
      })
      return own
    },
  }
}

// Where he can't be reached, the page that wants him says so itself.
export const masterContact = createMasterContact(quietApiClient)

registerPersonalData(masterContact.forget)
