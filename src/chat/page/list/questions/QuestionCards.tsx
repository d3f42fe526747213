/*
 * Takes the inline cards that aren't `ready` and draws two sorts of questions from them, choices
 * first. An ambiguous lookup becomes a list of persons, and picking one launches the chart of the
 * card's kind. An `ask_choice` card appears here only when the page doesn't have its message, so
 * it isn't drawn twice.
 */
import { useShallow } from 'zustand/react/shallow'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { launchChartMode } from '../../cards/chartLaunch.ts'
import { DisplayCardRow } from '../../cards/DisplayCardRow.tsx'
import { parseSubjectLookup } from '../../cards/parseSubjectLookup.ts'
import type { ChatController } from '../../controller/createChatController.ts'
import { Choice } from './Choice.tsx'
import { SubjectDisambiguation } from './SubjectDisambiguation.tsx'

/** What the master asks in the middle of an answer: one of several things, or which person is meant. */
export function QuestionCards({ controller }: { controller: ChatController }) {
  const { launchSkill, useChatPage } = controller
  // Selected whole and filtered while rendering: a bare `filter` in the selector would return a
  // new array each time and look like a change.
  const inlineCards = useChatStore(chat => chat.inlineCards)
  const open = inlineCards.filter(({ status }) => status !== 'ready')
  // The payload decides here, not the card's kind. The candidates are kept beside their card, so
  // that it is parsed only once.
  const lookups = open.flatMap(card => {
    const lookup = parseSubjectLookup(card.payload)
    return lookup?.kind === 'ambiguous' ? { card, candidates: lookup.candidates } : []
  })
  // A choice stands below the message that asks for it, unless that isn't drawn.
  const choices = useChatPage(
    useShallow(page =>
      open.filter(
        card =>
          card.kind === 'ask_choice' && !page.messages.some(message => message.id === card.anchorMessageId),
      ),
    ),
  )
  // Without this, an empty wrapper would still take up its padding.
  if (lookups.length === 0 && choices.length === 0) return null

  const launch = (kind: string, subject?: { id: string }) =>
    launchChartMode(chart => void launchSkill(chart), kind, subject)

  return (
    <div className="flex flex-col gap-14 px-14 pt-14" {...testIdProps('chat.inline-cards')}>
      {choices.map(card => (
        <Choice key={card.id} card={card} controller={controller} />
      ))}
      {lookups.map(({ card: { id, kind }, candidates }) => (
        <DisplayCardRow key={id} tid={`chat.subject-confirm.${id}`}>
          <SubjectDisambiguation
            candidates={candidates}
            onPick={subject => launch(kind, subject)}
            onAddNew={() => launch(kind)}
          />
        </DisplayCardRow>
      ))}
    </div>
  )
}
