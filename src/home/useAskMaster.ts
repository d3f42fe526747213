import { useChatHandOff } from './useChatHandOff.ts'

/** Opens the chat with words in its composer. */
export function useAskMaster(source: 'home-topic' | 'home-sanjie') {
  const handOff = useChatHandOff()
  return (words: string) => handOff(chat => chat.requestComposerPrefill(words, source), { prevTab: 'home' })
}
