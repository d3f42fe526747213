interface TurnMessage {
  id: string
  role: string
  text?: string | null
}

interface TurnQuery {
  /** The user's message that started the run. */
  initiatingMid?: string | null
  /** File ids that an earlier capture has used up. */
  consumed: ReadonlySet<string>
}

/** An answer that has nothing to show yet. */
export function isSilentAvatarMessage({ role, text }: Pick<TurnMessage, 'role' | 'text'>): boolean {
  return role === 'avatar' && !text?.trim()
}

/** The photos of the user's turn, oldest first: people send several messages before the master answers. */
export function collectTurnAttachments<A extends { fileId?: string | null }>(
  messages: readonly TurnMessage[],
  imagesByMessageId: Readonly<Record<string, readonly A[] | undefined>>,
  { initiatingMid, consumed }: TurnQuery,
): A[] {
  const end = initiatingMid ? messages.findIndex(({ id }) => id === initiatingMid) : -1
  const earlier = messages.slice(0, end + 1)
  const start = earlier.findLastIndex(message => message.role !== 'user' && !isSilentAvatarMessage(message))
  const taken = new Set(consumed)
  return earlier
    .slice(start + 1)
    .filter(({ role }) => role === 'user')
    .flatMap(({ id }) => imagesByMessageId[id] ?? [])
    .filter(({ fileId }) => {
      if (!fileId || taken.has(fileId)) return false
      taken.add(fileId)
      return true
    })
}
