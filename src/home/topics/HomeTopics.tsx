/*
 * Joins two home queries, the recalled topic and today's keywords, into one list for the carousel.
 * The list is rebuilt on each render, and a tapped topic sends its question to the master.
 */
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { clock } from '@/shared/clock.ts'
import { useHomeDailyKeywords, useHomeTopicRecall } from '@/state/hooks/homeHooks.ts'
import { useAskMaster } from '../useAskMaster.ts'
import { TopicCarousel } from './TopicCarousel.tsx'
import { buildTopicSuggestions, recallTopic } from './topicSuggestions.ts'

/** What could be talked about with the master today. */
export function HomeTopics() {
  const recall = useHomeTopicRecall()
  const today = useHomeDailyKeywords().data?.topic
  const askMaster = useAskMaster('home-topic')
  // Until the keywords arrive the topic is passed as undefined, so the list can be built before
  // both queries have answered.
  const topics = buildTopicSuggestions(recallTopic(recall.data?.topic, recall.isPending, clock.now()), {
    topic: today && { label: today.tag, question: today.title },
  })
  return (
    <TopicCarousel
      topics={topics}
      active={usePageVisible()}
      onOpenTopic={({ question }) => askMaster(question)}
    />
  )
}
