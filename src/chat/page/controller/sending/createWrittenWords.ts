import { recordsOf } from '@/shared/looseFields.ts'

/** Where words are written. */
export interface WritingPlace {
  /** Of the conversation, or of the draft of a new one. None while the chat still looks for its conversation. */
  id?: string
  isDraft?: boolean
}

interface WrittenWords extends WritingPlace {
  humanId: string | null
  text: string
}

interface WrittenWordsNeeds {
  /** The first message of the new conversation is on its way. */
  isBeginning: (draftId: string | undefined) => boolean
  /** What `all` gave before the app started afresh. */
  stored: unknown
}

/** What was never sent: it waits for its author, where it was written. */
export function createWrittenWords({ isBeginning, stored }: WrittenWordsNeeds) {
  let all = recordsOf(stored).filter(
    ({ text }) => typeof text === 'string',
  ) as unknown as readonly WrittenWords[]

  function take(humanId: string | null, isMeant: (place: WritingPlace) => boolean): string | undefined {
    const found = all.find(words => words.humanId === humanId && isMeant(words))
    all = all.filter(words => words !== found)
    return found?.text
  }
  const takeFrom = (humanId: string | null, id: string | undefined) => take(humanId, place => place.id === id)

  /** One place has one text. */
  function allWith(words: WrittenWords): readonly WrittenWords[] {
    if (words.text.trim() === '') return all
    const waiting = all.find(({ humanId, id }) => humanId === words.humanId && id === words.id)
    const text = waiting ? `${waiting.text}\n${words.text}` : words.text
    return [...all.filter(other => other !== waiting), { ...words, text }]
  }

  return {
    all: () => all,
    allWith,
    keep(words: WrittenWords) {
      all = allWith(words)
    },
    takeFrom,
    /** For a new conversation: also what was written in another one that never began. */
    takeForDraft: (humanId: string | null, draftId: string | undefined) =>
      take(humanId, ({ id, isDraft }) => id === draftId || (isDraft === true && !isBeginning(id))),

    /** The new conversation has its id. */
    nameConversation(draftId: string, id: string) {
      all = all.map(words => (words.id === draftId ? { ...words, id, isDraft: false } : words))
    },
  }
}
