import { isRefusal } from '@/api/failures/requestFailures.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatRole } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { isQuestionExpired, ritualSubmitFailureText } from '@/chat/engine/messages/chatErrors.ts'
import { ANSWER_LINE_PREFIX, QUESTION_LINE_PREFIX } from '@/chat/engine/messages/localLines.ts'
import { joinQuestionParts } from '@/chat/engine/ritual/ritualCollected.ts'
import type { PendingAskInput } from '@/chat/engine/store/pendingRequests.ts'
import { newClientId } from '@/shared/clientId.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { createHexagramQuestion } from './hexagramQuestion.ts'
import type { UnsentOnPage } from './unsentOnPage.ts'

export interface ChoiceOption {
  id: string
  label: string
}

const LINE_SCROLL_DELAY_MS = 20
/** Stands for an answer that is no option. */
const IN_WORDS = 'words'

export type QuestionAnswers = ReturnType<typeof createQuestionAnswers>

/** The user answers what the master has asked in the middle of his work. */
export function createQuestionAnswers(
  context: ChatControllerContext,
  { history, unsent }: { history: ChatHistory; unsent: UnsentOnPage },
) {
  const { chat, clock, notifier, quietApi, shownBinding, liveConversationId } = context

  /**
   * The server may have taken an answer although its own got lost: then it knows the question no more. Until it is clear
   * that the master waits on, nothing asks again.
   */
  async function resolve(binding: ChatBinding, toolUseId: string, payload: object, picked = IN_WORDS) {
    const { workspaceId, conversationId } = binding
    const request = () =>
      quietApi.resolveInteractiveResult(workspaceId, conversationId, toolUseId, { payload })
    chat.getState().setPickedChoice(toolUseId, picked)
    try {
      await request().catch(error => {
        if (isRefusal(error)) throw error
        return request().catch(again => {
          if (!isQuestionExpired(again)) throw again
        })
      })
    } catch (error) {
      if (!isQuestionExpired(error)) chat.getState().takeBackChoice(toolUseId, picked)
      throw error
    }
  }

  function say(role: ChatRole, prefix: string, text: string): string {
    const now = clock.now()
    const id = `${prefix}-${newClientId(now)}`
    chat.getState().appendLocalMessage({ id, role, text, createdAt: now })
    history.stickSoon(LINE_SCROLL_DELAY_MS)
    return id
  }

  /** Words for the hexagram are put together until the user confirms them. */
  function takeQuestion(request: PendingAskInput, text: string, binding: ChatBinding) {
    const { toolUseId, priorQuestion = '' } = request
    const question = joinQuestionParts(priorQuestion, text)
    say('user', QUESTION_LINE_PREFIX + toolUseId, text)
    hexagramQuestion.keep(question, toolUseId, binding)
    repeatQuestion(request, question)
  }

  /** The master says what he has been told. */
  function repeatQuestion(request: PendingAskInput, question: string) {
    const { toolUseId, runId } = request
    const { setPendingAskInput, setPendingLiuyaoConfirm } = chat.getState()
    setPendingAskInput({ ...request, priorQuestion: question })
    setPendingLiuyaoConfirm({ question, captureToolUseId: toolUseId, runId })
  }

  const hexagramQuestion = createHexagramQuestion(context, { unsent, recall: repeatQuestion })

  async function sendAnswer(request: PendingAskInput, text: string, binding: ChatBinding) {
    const { toolUseId, responseKey } = request
    const author = context.currentUser()
    const lineId = say('user', ANSWER_LINE_PREFIX + toolUseId, text)
    chat.getState().setPendingAskInput(null)
    try {
      await resolve(binding, toolUseId, { [responseKey]: text })
    } catch (error) {
      chat.getState().removeLocalMessage(lineId)
      unsent.giveBack(unsent.keep({ author, text }, { kind: 'conversation', ...binding }))
      tellFailure(error, binding, () => askAgain(request))
    }
  }

  /** Nobody is told of a conversation that they have left. Whoever is back there finds the question open again. */
  function tellFailure(error: unknown, { conversationId }: ChatBinding, restore: () => void) {
    const isShown = chat.getState().contentConversationId === conversationId
    if (isShown && !isQuestionExpired(error)) restore()
    if (liveConversationId() === conversationId) notifier.toast(ritualSubmitFailureText(error))
  }

  function askAgain(request: PendingAskInput) {
    const { pendingAskInput, setPendingAskInput } = chat.getState()
    if (!pendingAskInput) setPendingAskInput(request)
  }

  return {
    /** For as long as the page is open. */
    open: hexagramQuestion.open,

    /** Takes what was typed or spoken. False when the master has asked for nothing, or nothing was said. */
    answer(words: string): boolean {
      const { pendingAskInput } = chat.getState()
      const text = words.trim()
      const binding = shownBinding()
      if (!pendingAskInput || !binding || !text) return false
      if (pendingAskInput.ritualMinggua) takeQuestion(pendingAskInput, text, binding)
      else void sendAnswer(pendingAskInput, text, binding)
      return true
    },

    async confirmLiuyaoQuestion() {
      const { pendingAskInput, pendingLiuyaoConfirm, setPendingAskInput } = chat.getState()
      const binding = shownBinding()
      if (!pendingLiuyaoConfirm || !binding) return
      const { captureToolUseId, question } = pendingLiuyaoConfirm
      hexagramQuestion.confirm(binding)
      setPendingAskInput(null)
      try {
        await resolve(binding, captureToolUseId, { question })
        hexagramQuestion.forget(binding)
      } catch (error) {
        hexagramQuestion.refuse(binding, error)
        tellFailure(error, binding, () => {
          if (pendingAskInput) askAgain(pendingAskInput)
          chat.getState().setPendingLiuyaoConfirm(pendingLiuyaoConfirm)
        })
      }
    },

    /** The user has more to say before the hexagram is cast. */
    extendLiuyaoQuestion() {
      const { pendingAskInput, setPendingLiuyaoConfirm } = chat.getState()
      setPendingLiuyaoConfirm(null)
      if (pendingAskInput)
        say('avatar', `liuyao-more-${pendingAskInput.toolUseId}`, '嗯，你接着说，把那桩事说周全。')
    },

    async pickAskChoice(cardId: string, { id, label }: ChoiceOption) {
      const binding = shownBinding()
      if (!binding || chat.getState().pickedChoices[cardId]) return
      const payload = { chosen_option_id: id, chosen_option_label: label }
      await resolve(binding, cardId, payload, id).catch(error => {
        // The master has gone on without it: another tap would be in vain, too.
        if (isQuestionExpired(error)) return
        if (liveConversationId() === binding.conversationId) notifier.toast('提交选择失败,请重试')
      })
    },
  }
}
