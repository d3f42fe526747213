import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query'
import { currentSessionNumber } from '../sessionStore.ts'

type WriteToCache<Input, Answer> = (cache: QueryClient, answer: Answer, input: Input) => void

/** A mutation whose answer updates the cache, unless the user has signed out or changed meanwhile. */
export function useSave<Answer, Input = void>(
  save: (input: Input) => Promise<Answer>,
  writeToCache: WriteToCache<Input, Answer> = () => {},
) {
  const cache = useQueryClient()
  return useMutation({
    mutationFn: (input: Input) => save(input),
    onMutate: currentSessionNumber,
    onSuccess(answer, input, startedIn) {
      if (startedIn === currentSessionNumber()) writeToCache(cache, answer, input)
    },
  })
}
