import type { PendingAskInput } from '@/chat/engine/store/pendingRequests.ts'
import { chromeTones } from '@/ui/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { Notice } from './Notice.tsx'

const TID = 'chat.ask-input-hint'

/** The master waits for an answer in the composer. What is put to the hexagram is asked for right above the field. */
export const AskHint = ({ hint, ritualMinggua }: Pick<PendingAskInput, 'hint' | 'ritualMinggua'>) =>
  ritualMinggua ? (
    <div className="mb-8 flex animate-rise-in justify-center pr-[92px]" {...testIdProps(TID)}>
      <span className="rounded-full bg-ochre-10 px-14 py-6 font-chat text-13 text-cinnabar-d">
        {hint}
        <span className="tv-chat-ask-arrow ml-4 inline-block animate-ask-bob">↓</span>
      </span>
    </div>
  ) : (
    <Notice tid={TID}>
      <Icon name="chat" size={16} color={chromeTones.accent} />
      <div className="min-w-0 flex-1 py-8 pr-12 leading-[1.6]">{hint}</div>
    </Notice>
  )
