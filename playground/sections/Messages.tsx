import { useMemo, useState } from 'react'
import type { ChatMessageRecord, ChatRole } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { messageActionsForRole } from '@/chat/engine/messages/messageActions.ts'
import { ChatMessage } from '@/chat/page/messages/ChatMessage.tsx'
import type { ChatMessageProps } from '@/chat/page/messages/ChatMessageProps.ts'
import { SuggestionChips } from '@/chat/page/messages/SuggestionChips.tsx'
import { TimeSeparator } from '@/chat/page/messages/TimeSeparator.tsx'
import { clock } from '@/shared/clock.ts'
import { lineIconDataUri } from '@/ui/icons/lineIcons.ts'
import { Example } from '../Example.tsx'
import { LONG_ANSWER } from '../samples/longAnswer.ts'

const PICTURE = lineIconDataUri('mountain', '#a66f38', 1, 264)
const IMAGES = ['a', 'b', 'c'].map(fileId => ({ fileId, mimeType: 'image/png' }))

const say = (role: ChatRole, text: string, id: string = text.slice(0, 6)): ChatMessageRecord => ({
  id,
  role,
  text,
  createdAt: 0,
})

const resolveImageUrl = async (fileId: string) => (fileId === 'none' ? null : PICTURE)

/** One of each kind of message, in the order of a conversation. What a tap asks for is told on top. */
export function Messages() {
  const [told, tell] = useState('')
  const Row = useMemo(
    () => (props: ChatMessageProps) => (
      <ChatMessage
        selfGender="female"
        onTapActions={({ id }) => tell(`menu of ${id}`)}
        resolveImageUrl={resolveImageUrl}
        onOpenImage={() => tell('picture')}
        onInlineAction={tell}
        {...props}
      />
    ),
    [],
  )
  return (
    <div className="flex flex-col gap-32">
      <p className="h-20 font-ui text-12 text-ink-faint" data-testid="messages.told">
        {told}
      </p>
      <Example label="a conversation">
        <div className="flex flex-col gap-16">
          <TimeSeparator timeMs={clock.now()} />
          <Row
            message={say('avatar', '你好，我是岑老师。坐下说，不急。')}
            footerLink={{ text: '点击查看岑老师完整介绍', onClick: () => tell('intro') }}
          />
          <Row
            message={say(
              'user',
              '老师好，我想问问工作上的事。最近有两份工作要选：一份安稳，一份离家远，可是更想做。',
            )}
          />
          <Row
            message={say('avatar', LONG_ANSWER)}
            inlineActionsSlot="row"
            inlineActions={messageActionsForRole('avatar')}
            inlineActionScore={5}
          />
          <SuggestionChips options={['那我什么时候动身合适？', '帮我看看合同', '我再想想']} onPick={tell} />
          <Row message={say('user', '那我什么时候动身合适？')} queued />
        </div>
      </Example>
      <Example label="quotes: message · report · locked report · article · picture">
        <div className="flex flex-col gap-16">
          <Row
            message={say('user', '这句话我想再听您讲讲。')}
            quote={{
              kind: 'message',
              authorRole: 'assistant',
              text: '山上的树，一年只长一圈，急不来，却也从不停下——这正是你眼下的处境。',
            }}
          />
          <Row
            message={say('user', '报告里说的「用神」是什么意思？')}
            quote={{
              kind: 'report',
              authorRole: 'assistant',
              report: { type: 'skill.bazi', id: 'r1', name: '生辰报告' },
            }}
          />
          <Row
            message={say('user', '这份要怎么看？')}
            quote={{
              kind: 'report',
              authorRole: 'assistant',
              report: { type: 'skill.ziwei', id: 'r2', name: '紫微命书' },
              reportLocked: true,
            }}
          />
          <Row
            message={say('user', '这篇写得真好。')}
            quote={{
              kind: 'article',
              authorRole: 'assistant',
              text: '…',
              article: { id: 'g1', title: '把一天过慢一点：从早晨的一杯水开始' },
            }}
          />
          <Row
            message={say('user', '像不像？')}
            quote={{ kind: 'image', authorRole: 'user', image: { fileIds: ['a', 'b'] } }}
          />
        </div>
      </Example>
      <Example label="pictures with words · without · one that can't be found">
        <div className="flex flex-col gap-16">
          <Row message={say('user', '[图片: a.png]\n您看看这几张照片。', 'pictures')} images={IMAGES} />
          <Row message={say('user', '[图片: b.png]')} images={IMAGES.slice(0, 2)} />
          <Row message={say('user', '[图片: c.png]')} images={[{ fileId: 'none' }]} />
        </div>
      </Example>
      <Example label="typing · with an activity · speaking, io badge · question with arrow · voice · queued · system">
        <div className="flex flex-col gap-16">
          <Row message={say('avatar', '', 'typing')} streaming />
          <Row message={say('avatar', '', 'busy')} streaming typingActivity="老师正在排盘推演" />
          <Row
            message={{ ...say('avatar', '正在念给你听的这一句。'), runId: 'run' }}
            speaking
            onOpenLlmIoDebug={tell}
          />
          <Row message={say('avatar', '你想问的是哪一件事？写下来，一事一占。')} showAskArrow />
          <Row message={say('user', '正在识别语音…')} pending />
          <Row message={say('avatar', '下半年。')} queued />
          <Row message={say('system', '岑老师已收到你的报告')} />
        </div>
      </Example>
    </div>
  )
}
