import { Avatar, AvatarPlaceholder } from '@/ui/Avatar.tsx'
import { ChatBubble } from '@/ui/ChatBubble.tsx'
import { lineIconDataUri } from '@/ui/icons/lineIcons.ts'
import { Example } from '../Example.tsx'

const PICTURE = lineIconDataUri('mountain', '#a66f38', 1, 96)

/** Avatars in every state of their picture, and the three kinds of bubbles. */
export const People = () => (
  <div className="flex flex-col gap-24">
    <Example label="picture · male · female · no one · failed · loading">
      <div className="flex flex-wrap items-center gap-12">
        <Avatar url={PICTURE} />
        <Avatar gender="male" />
        <Avatar gender="female" />
        <Avatar />
        <Avatar url="data:image/png," />
        <div className="relative size-[44px] overflow-hidden rounded-full border border-hair">
          <AvatarPlaceholder size={44} />
        </div>
      </div>
    </Example>
    <Example label="28 · 44 · 72">
      <div className="flex items-center gap-12">
        <Avatar size={28} />
        <Avatar />
        <Avatar size={72} gender="female" />
      </div>
    </Example>
    <Example label="a conversation">
      <div className="flex flex-col gap-12">
        <ChatBubble kind="sys">今天 09:12</ChatBubble>
        <ChatBubble kind="shixiong">坐。想问什么，慢慢说。</ChatBubble>
        <ChatBubble kind="me">{'最近有两份工作要选：\n一份安稳，一份离家远，可是更想做。'}</ChatBubble>
        <ChatBubble kind="shixiong" arrow>
          你心里其实有了倾向。先看看这一卦。
        </ChatBubble>
        <ChatBubble kind="me" queued>
          那什么时候动身合适？
        </ChatBubble>
        <ChatBubble kind="shixiong" queued>
          下半年。
        </ChatBubble>
      </div>
    </Example>
  </div>
)
