/*
 * Draws a message of the user as a row set to the right, with the bubble beside the avatar and the
 * pictures and the hint for a queued message below. The constants at the top settle what is shown
 * before any of it is drawn. One handler, `openMenu`, serves a long press on the bubble as well as
 * on the pictures, so both open the actions under the same conditions.
 */
import { canShowInlineActions } from '@/chat/engine/messages/messageActions.ts'
import { Spinner } from '@/pagestack/Spinner.tsx'
import { Avatar } from '@/ui/Avatar.tsx'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { queuedHintFor } from '@/ui/tokens/bubbleLayout.ts'
import { avatarFrameClass } from './avatarFrameClass.ts'
import { BUBBLE_INDENT, CHAT_AVATAR_SIZE } from './bubbleMetrics.ts'
import type { ChatMessageProps } from './ChatMessageProps.ts'
import { MessageBubble } from './MessageBubble.tsx'
import { MessageImages } from './MessageImages.tsx'
import { MarkdownText } from './markdown/MarkdownText.tsx'
import { PulsingDots } from './PulsingDots.tsx'
import { QuoteLine } from './QuoteLine.tsx'
import { stripImagePlaceholders } from './stripImagePlaceholders.ts'
import { useLongPress } from './useLongPress.ts'

export function UserMessage({
  message,
  domId,
  streaming = false,
  queued = false,
  pending = false,
  images = [],
  resolveImageUrl,
  onOpenImage,
  quote,
  quoteAccentHex,
  selfAvatarUrl,
  selfGender,
  onAvatarClick,
  onTapActions,
}: ChatMessageProps) {
  const { id, role } = message
  // Only a message that comes with pictures loses its placeholder lines. With one picture,
  // `[图片：a]\n看` becomes `看`, and `[图片：a]` alone becomes empty, which can take the bubble away
  // below.
  const text = images.length > 0 ? stripImagePlaceholders(message.text) : message.text
  // Looks at the text as it came, not at the stripped one: a streaming message that holds nothing
  // but a placeholder isn't dimmed.
  const dimmed = queued || (streaming && message.text === '')
  const canAct = canShowInlineActions({ id, role, streaming, dimmed, pending })
  // Stays undefined when the message allows no actions or nobody handles them. The bound message
  // comes first, before whatever the press itself passes on.
  const openMenu = canAct && onTapActions ? onTapActions.bind(null, message) : undefined
  // A hook has to run on every render, so it stands here and not beside the pictures, which are
  // drawn only sometimes.
  const imagePress = useLongPress(openMenu)
  // A pending message needs its bubble for the dots even without a label, and a quote needs one
  // even without words. Otherwise an empty text means no bubble, and the pictures move up by 38
  // pixels, the height of the avatar, instead of keeping 6 below.
  const hasBubble = pending || text !== '' || quote !== undefined

  // Pictures need both `resolveImageUrl` and `onOpenImage` to be drawn.
  return (
    <div id={domId} className="flex flex-col items-end" {...testIdProps(`chat.message.user.${id}`)}>
      <div className="flex w-full items-start justify-end gap-[10px]">
        {message.outgoing && !pending && (
          // On a good line it is gone before it shows. It takes no room from the bubble.
          <Spinner className="-ml-[24px] size-[14px] shrink-0 animate-mask-in self-center text-ink-ghost [animation-delay:1s]" />
        )}
        {hasBubble && (
          <MessageBubble
            kind="me"
            dimmed={dimmed}
            onLongPress={openMenu}
            tid={`chat.message-bubble.user.${id}`}
          >
            {quote && !pending && (
              <div className="mb-4" {...testIdProps(`chat.message-quote.${id}`)}>
                <QuoteLine
                  quote={quote}
                  ruleHeight={12}
                  ruleGap={7}
                  reportAccentHex={quoteAccentHex}
                  resolveImageUrl={resolveImageUrl}
                />
              </div>
            )}
            {pending ? (
              <VoicePendingIndicator label={message.text} />
            ) : (
              <MarkdownText text={text} variant="me" />
            )}
          </MessageBubble>
        )}
        <TapBox
          aria-label="我的"
          className={avatarFrameClass(onAvatarClick)}
          onClick={onAvatarClick}
          {...testIdProps(`chat.message-avatar.${id}`)}
        >
          <Avatar url={selfAvatarUrl} gender={selfGender} size={CHAT_AVATAR_SIZE} />
        </TapBox>
      </div>
      {images.length > 0 && resolveImageUrl && onOpenImage && (
        <div
          style={{
            marginRight: BUBBLE_INDENT,
            // Without a bubble the pictures take its place beside the avatar.
            marginTop: hasBubble ? 6 : -CHAT_AVATAR_SIZE,
          }}
          {...imagePress}
          {...testIdProps(`chat.message-images-longpress.${id}`)}
        >
          <MessageImages messageId={id} images={images} resolveUrl={resolveImageUrl} onOpen={onOpenImage} />
        </div>
      )}
      {queued && (
        <div
          className="mt-6 flex items-center gap-6 font-chat text-12 text-ink-soft"
          style={{ marginRight: BUBBLE_INDENT }}
        >
          <span className="size-5 animate-ink-pulse rounded-full bg-cinnabar" />
          {queuedHintFor('shixiong')}
        </div>
      )}
    </div>
  )
}

/** Stands for a spoken message until its words are known. */
export const VoicePendingIndicator = ({ label }: { label: string }) => (
  <span
    className="inline-flex items-center gap-8 font-chat text-ink-soft"
    {...testIdProps('chat.voice-pending-indicator')}
  >
    {label}
    <PulsingDots />
  </span>
)
