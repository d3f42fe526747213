/*
 * Shows a text as a speech bubble beside an avatar, its tail being a small square turned by 45
 * degrees with two of its borders drawn.
 */
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { shixiongAvatarUrl } from '@/ui/tokens/defaultAvatars.ts'

/** The master says the same in plain words. */
export function VernacularBubble({ text }: { text: string }) {
  // Blank text, spaces included, removes the avatar along with the bubble, so callers can pass
  // their text without checking it first.
  if (!text.trim()) return null
  return (
    <div className="flex gap-12">
      <img
        className={noMenuImageClass('size-36 rounded-full bg-paper-2 object-cover')}
        src={shixiongAvatarUrl}
        alt=""
        draggable={false}
      />
      <div className="relative min-w-0 flex-1 rounded-10 border border-hair bg-paper-bright px-15 pt-10 pb-12">
        <span className="-left-5 absolute top-14 size-8 rotate-45 border-hair border-b border-l bg-paper-bright" />
        <div className="mb-4 flex select-none items-center gap-8 font-ui text-12 text-cinnabar-d">
          白话
          <span className="h-px flex-1 bg-linear-to-r from-hair to-transparent" />
        </div>
        <p className="tv-prose text-15 leading-[1.75]">{text}</p>
      </div>
    </div>
  )
}
