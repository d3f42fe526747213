interface Sending {
  conversationId: string
  isUpload: boolean
  sent: Promise<unknown>
}

/** What is on its way to the server. It goes on when its page has closed, and the next page waits for it. */
export function createOutbox() {
  const sendings = new Set<Sending>()
  const sendingsTo = (conversationId: string) =>
    [...sendings].filter(sending => sending.conversationId === conversationId)

  return {
    /** Texts that may have arrived although no answer came, by conversation: with the messages already there. */
    doubtfulTexts: new Map<string, ReadonlySet<string>>(),

    /** `isUpload`: pictures that are still to become a message. */
    add(conversationId: string, sent: Promise<unknown>, { isUpload = false } = {}) {
      const sending = { conversationId, isUpload, sent }
      sendings.add(sending)
      const remove = () => void sendings.delete(sending)
      sent.then(remove, remove)
    },
    /** Messages arrive in their order, but none waits for an upload. */
    latestMessage: (conversationId: string) =>
      sendingsTo(conversationId).findLast(({ isUpload }) => !isUpload)?.sent,
    all: (conversationId: string) => sendingsTo(conversationId).map(({ sent }) => sent),
  }
}
