import { testIdProps } from '@/ui/testIdProps.ts'
import { SuggestionChips } from '../messages/SuggestionChips.tsx'

interface NewTopicGuideProps {
  topics: readonly string[]
  onPick: (topic: string) => void
}

/** In place of the messages of a conversation that has none yet. */
export const NewTopicGuide = ({ topics, onPick }: NewTopicGuideProps) => (
  <div className="flex flex-1 flex-col gap-14 px-20 pt-74" {...testIdProps('chat.new-topic-guide')}>
    <p className="text-center font-chat text-14 text-ink-faint">聊聊新话题</p>
    <SuggestionChips options={topics} onPick={onPick} indentLeft={0} />
  </div>
)
