/*
 * Builds the script that turns a chat message into a ritual: it says the opening line, creates the
 * ritual, stores it in the account's chat and asks the client to show it. The request carries a
 * snapshot, so the ritual is filled in and moved on before it is emitted. The run is then
 * committed at once and doesn't wait for the ritual to be played.
 */
import { newClientId } from '@/shared/clientId.ts'
import { textOf } from '@/shared/looseFields.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'
import { createRitual, hasOwnName, peopleOf, ritualSnapshot } from '../rituals/Ritual.ts'
import { moveOn } from '../rituals/ritualPlans.ts'
import { RITUAL_OPENINGS } from '../samples/replies.ts'
import { ritualWish } from './ritualWish.ts'
import type { Script, Turn } from './Turn.ts'

/** Rituals about one person can begin with that person already chosen. */
const ABOUT_ONE: readonly ReportType[] = ['bazi', 'liuyao', 'ceming']

export const launchRitual =
  (reportType: ReportType): Script =>
  async turn => {
    const { account, run, mid, text } = turn
    run.open()
    run.emit('message.meta', { mid })
    run.emit('run_start')
    await run.say(RITUAL_OPENINGS[reportType])

    // Aborts across all conversations of the account, and before the new ritual enters the map, so
    // the loop can't hit it.
    for (const one of account.chat.rituals.values()) if (one.status === 'active') one.status = 'aborted'
    const ritual = createRitual({
      reportType,
      text,
      conversationId: run.conversationId,
      landingRunId: run.id,
      followUpQuestion: textOf(turn.metadata.followUpQuestion),
    })
    const picked = pickedBefore(turn)
    // For the other types a person found here is dropped, and pick_subject isn't marked as
    // answered before moveOn.
    if (picked && ABOUT_ONE.includes(reportType)) {
      ritual.collected.pick_subject = picked
      ritual.answered.add('pick_subject')
    }
    moveOn(account, ritual)
    account.chat.rituals.set(ritual.runId, ritual)
    run.emit('message.interactive_request', {
      toolId: 'ritual.fullscreen',
      toolUseId: `ritual-${newClientId()}`,
      requestPayload: ritualSnapshot(ritual),
    })
    run.emit('run_done')
    run.commit()
  }

/** Who was tapped, or named in the words that began it. */
function pickedBefore({ account, metadata, text }: Turn) {
  const id = asPlainObject(metadata.subjectRef)?.subjectId
  const name = ritualWish(text)?.person
  const person = peopleOf(account).find(
    one => one.id === id || (one.kind === 'contact' && one.label === name),
  )
  // Words such as 给小雨排八字 give the name 小雨; if no contact has that label, a new person without
  // birth data is returned. An unnamed 朋友 gives an empty label, not null.
  if (!person) {
    return name === undefined
      ? null
      : {
          subjectId: '',
          isSelf: false,
          hasBirth: false,
          hasNameBirth: false,
          isNew: true,
          subjectLabel: name,
        }
  }
  return {
    subjectId: person.id,
    isSelf: person.kind === 'self',
    hasBirth: true,
    hasNameBirth: hasOwnName(person),
    isNew: metadata.isNew === true,
    subjectLabel: person.label,
  }
}
