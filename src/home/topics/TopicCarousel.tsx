/*
 * Shows one topic at a time on a sliding track and moves on by timer or by swipe. A single index
 * drives the slide, the dots and the topic that the button opens. Every change of it, whichever
 * way it came about, passes through the same state and so restarts the timer. The parent supplies
 * the topics and says whether the timer may run.
 */
import { useEffect, useRef, useState } from 'react'
import { assetUrl, SCENERY_IMAGE_BASE } from '@/platform/assetUrl.ts'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { clampCarouselIndex, classifySwipe, stepCarouselIndex } from './carousel.ts'
import type { TopicSuggestion } from './topicSuggestions.ts'

const TOPIC_ROTATE_MS = 5000
/**
 * Questions above this length get the smaller type: 30 characters still have the large one, 31
 * don't.
 */
const LONG_QUESTION_LENGTH = 30
/** They stand on a line each, where a question of other lengths is cut into two equal ones. */
const TWO_PHRASES = /^[^，。；！？]{1,15}[，。；！？][^，。；！？]{1,15}[。！？]?$/
const BACKGROUND = `url("${assetUrl(SCENERY_IMAGE_BASE, 'topic-bg-layer.png')}")`

interface TopicCarouselProps {
  topics: readonly TopicSuggestion[]
  /** Whether anybody sees it turn. */
  active: boolean
  onOpenTopic: (topic: TopicSuggestion) => void
}

export function TopicCarousel({ topics, active, onOpenTopic }: TopicCarouselProps) {
  const count = topics.length
  const [storedIndex, setIndex] = useState(0)
  const index = clampCarouselIndex(storedIndex, count)
  // Stores the clamped index during the render, so React renders again before anything is painted.
  // With index 2 and a list cut to two topics, 1 is stored; if only the local value were clamped,
  // a list that grows back would jump to the third topic again. The condition stops the repetition
  // once both agree.
  if (index !== storedIndex) setIndex(index)
  const touchStartX = useRef(0)

  // Each turn, also one by hand, starts the wait for the next one anew.
  useEffect(() => {
    // A single topic has nowhere to turn to, so no timer is set.
    if (!active || count < 2) return
    // The returned function is the effect's cleanup: it cancels the pending turn when the index or
    // the count changes, when the page is hidden and on unmount.
    return clock.after(TOPIC_ROTATE_MS, () => setIndex(stepCarouselIndex(index, count, 'next')))
  }, [active, count, index])

  const topic = topics[index]
  // Covers an empty list. It has to come after the hooks, which must run on each render.
  if (!topic) return null
  // The track is three times as wide as the card and each slide takes a third of it, so there is
  // room for three topics at most. At index 1 the shift is -33.3% of the track, which is exactly
  // one card. The button stops its own touchend from reaching the section, so a finger that slips
  // on it doesn't turn the carousel.
  return (
    <section
      className="flex min-h-132 touch-pan-y flex-col justify-between gap-6 overflow-hidden rounded-16 bg-center bg-cover bg-lacquer p-16 font-keben text-lacquer-on"
      style={{ backgroundImage: BACKGROUND }}
      onTouchStart={({ touches }) => {
        touchStartX.current = touches[0]?.clientX ?? 0
      }}
      onTouchEnd={({ changedTouches }) => {
        // If the event carries no touch, the start is used as the end as well: the distance is 0
        // and nothing turns.
        const swipe = classifySwipe((changedTouches[0]?.clientX ?? touchStartX.current) - touchStartX.current)
        if (swipe !== 'tap') setIndex(stepCarouselIndex(index, count, swipe))
      }}
      {...testIdProps('home.topic')}
    >
      <div className="-mx-16 min-h-62 overflow-x-clip">
        <div
          className="flex w-[300%] transition-transform duration-[550ms] ease-[cubic-bezier(.33,.9,.3,1)]"
          style={{ transform: `translateX(${(-index * 100) / 3}%)` }}
        >
          {topics.map(one => (
            <TopicSlide key={one.id} topic={one} isShown={one === topic} />
          ))}
        </div>
      </div>
      <div className="flex items-end justify-between">
        <div className="flex gap-5 pb-4" aria-hidden>
          {topics.map(({ id }) => (
            <span
              key={id}
              className={classNames(
                'size-[4px] rounded-full bg-lacquer-on transition-opacity duration-300',
                id !== topic.id && 'opacity-20',
              )}
            />
          ))}
        </div>
        <button
          type="button"
          className="tap-area relative h-32 rounded-16 bg-lacquer-btn px-16 text-14 text-lacquer"
          onTouchEnd={event => event.stopPropagation()}
          onClick={() => onOpenTopic(topic)}
          {...testIdProps('home.topic.chat')}
        >
          聊聊
        </button>
      </div>
    </section>
  )
}

/**
 * A question such as 今天好吗？明天呢？ matches the two-phrase pattern, and break-keep then lets it wrap
 * after the punctuation rather than inside a phrase. Other questions are balanced over the lines,
 * and both kinds are cut after the second. Slides out of view stay mounted for the movement but
 * are hidden from screen readers.
 */
const TopicSlide = ({ topic, isShown }: { topic: TopicSuggestion; isShown: boolean }) => (
  <div className="w-1/3 animate-mask-in px-16 drop-shadow-[0_0_8px_var(--lacquer)]" aria-hidden={!isShown}>
    <p className="truncate text-10 text-lacquer-on-55 leading-[1.4]">{topic.label}</p>
    <p
      className={classNames(
        TWO_PHRASES.test(topic.question) ? 'break-keep' : 'text-balance',
        'wrap-anywhere mt-6 line-clamp-2',
        topic.question.length > LONG_QUESTION_LENGTH ? 'text-14 leading-[1.143]' : 'text-18 leading-[1.111]',
      )}
    >
      {topic.question}
    </p>
  </div>
)
