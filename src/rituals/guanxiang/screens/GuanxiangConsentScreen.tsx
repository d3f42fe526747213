/*
 * Asks for consent to the photos together with the sex and, for faces, the actual age, then gets
 * the ritual a session on the server. The fields start from the profile of the person chosen
 * earlier and give way to what the user enters. On agreement the consent is granted first, then a
 * session still under way is taken up again or a new one created; only after that are the answers
 * written to the capture store and handed to onNext. A failure on the way ends up as text below
 * the form.
 */
import { useEffect, useRef, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import { isRefusal } from '@/api/failures/requestFailures.ts'
import { clock } from '@/shared/clock.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import type { Gender } from '@/shared/Subject.ts'
import { isOneOf } from '@/shared/values.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { TERMINAL_TASK_STATES } from '@/state/hooks/guanxiangHooks.ts'
import { useContactSubjects, useSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { GenderSegmentedControl } from '@/ui/fields/GenderSegmentedControl.tsx'
import { TextField } from '@/ui/fields/TextField.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { isValidActualAge, prefilledAge } from './actualAge.ts'
import { GuanxiangScreenLayout } from './GuanxiangScreenLayout.tsx'
import type { GuanxiangStepProps } from './GuanxiangStepProps.ts'

const CONSENT_BODY_VERSION = 'guanxiang-consent-v1'

interface GuanxiangConsentScreenProps extends GuanxiangStepProps {
  spaceId: string | null
  conversationId?: string
}

/** The user agrees to the photos, and says what they are read with. A session for them begins. */
export function GuanxiangConsentScreen({ spaceId, conversationId, onNext }: GuanxiangConsentScreenProps) {
  const branch = useGuanxiangCaptureStore(capture => capture.branch)
  const person = usePersonInPhotos()
  const [chosenSex, setSex] = useState<Gender | null>(null)
  const [typedAge, setAge] = useState<string | null>(null)
  const [isSending, setSending] = useState(false)
  const [error, setError] = useState('')
  const isHere = useIsHere()
  const isPalm = branch === 'palm'
  // Derived on each render and not copied into state, so a profile that loads late still fills the
  // field, while a choice made by hand keeps precedence.
  const sex = chosenSex ?? person?.gender ?? null
  // Only null falls back to the profile: a field that the user has emptied holds '' and stays
  // empty. Somebody born on 15 June 1990 by the solar calendar is prefilled as 34 on 14 June 2025,
  // and as 35 a day later.
  const age = typedAge ?? prefilledAge(person, new Date(clock.now()))
  // Palms need no age. For a face, '0', '121' and '3.5' each keep the button disabled.
  const isReady = spaceId !== null && sex !== null && (isPalm || isValidActualAge(age))

  async function begin() {
    if (!spaceId || !sex || !branch) return
    const { subjectRef, setAnalysisContext, setSession } = useGuanxiangCaptureStore.getState()
    const context = { sex, ...(!isPalm && { actualAge: Number(age) }) }
    await quietApiClient.grantGuanxiangConsent({ spaceId, bodyVersion: CONSENT_BODY_VERSION })
    const session =
      (await findSessionUnderWay()) ??
      (await quietApiClient.createGuanxiangSession({
        spaceId,
        skillId: GUANXIANG_SKILL_ID,
        branch,
        ...(conversationId && { conversationId }),
        ...(subjectRef && { subjectRef }),
      }))
    // The user went back: the next consent begins a session of its own.
    if (!isHere.current) return
    // Both writes wait until the server has answered, and come before onNext, so that the next
    // step finds the session in the store.
    setAnalysisContext(context)
    setSession(session.sessionId, session.spaceId)
    await onNext({ consentGranted: true, ...context, sessionId: session.sessionId })
  }

  async function handleAgree() {
    setError('')
    setSending(true)
    // The catch also covers onNext, which begin awaits. As it turns the failure into text, the
    // line after it runs on either outcome and the label is reset.
    await begin().catch(failure => setError(failureWords(failure, '授权失败,请稍后再试。')))
    setSending(false)
  }

  return (
    <GuanxiangScreenLayout
      title={isPalm ? '手相 · 采集授权' : '面相 · 采集授权'}
      next={{ label: isSending ? '授权中…' : '同意并开始', disabled: !isReady, onClick: handleAgree }}
    >
      <PaperCard className="font-body text-[0.96875rem] text-ink-soft leading-[1.8]">
        为你观相需采集<b className="font-medium text-ink">{isPalm ? '手掌' : '面部'}</b>
        照片,仅用于本次相理分析。你可随时撤销授权,撤销后历史报告将隐藏;照片不对外提供。
      </PaperCard>
      <h2 className={CAPTION_CLASS}>性别(影响取象口径)</h2>
      <GenderSegmentedControl value={sex} onChange={setSex} />
      {!sex && <FieldHint>请选择性别</FieldHint>}
      {!isPalm && (
        <>
          <h2 className={CAPTION_CLASS}>实际年龄(面相按年龄段判读)</h2>
          <TextField
            value={age}
            onInput={setAge}
            maxLength={3}
            inputMode="numeric"
            confirmType="done"
            placeholder="请输入 1–120 的年龄"
            testId="guanxiang.age"
          />
          {age && !isValidActualAge(age) && <FieldHint>请输入 1–120 的整数年龄</FieldHint>}
        </>
      )}
      {error && <p className="mt-20 font-ui text-12 text-cinnabar leading-[1.6]">{error}</p>}
    </GuanxiangScreenLayout>
  )
}

/** The user has come back from the photos: they needn't be taken again while the server still has them. */
async function findSessionUnderWay() {
  const { sessionId, spaceId, submittedRevisionId } = useGuanxiangCaptureStore.getState()
  // Once a revision has been submitted, the session isn't taken up again, and the server isn't
  // even asked.
  if (!sessionId || !spaceId || submittedRevisionId) return null
  try {
    const { state } = await quietApiClient.getGuanxiangTaskStatus({ spaceId, sessionId })
    return isOneOf(TERMINAL_TASK_STATES, state) ? null : { sessionId, spaceId }
  } catch (error) {
    // A refusal counts as having no session, so begin creates a new one. Any other failure is
    // thrown on and shown by handleAgree, because it doesn't tell whether the old session still
    // exists.
    if (isRefusal(error)) return null
    throw error
  }
}

const CAPTION_CLASS = 'mt-24 mb-10 font-body text-14 text-ink-soft'

const FieldHint = ({ children }: { children: string }) => (
  <p className="mt-8 font-ui text-12 text-ink-faint">{children}</p>
)

function usePersonInPhotos() {
  const { data: self } = useSelfSubject()
  const { data: contacts } = useContactSubjects()
  const subjectRef = useGuanxiangCaptureStore(capture => capture.subjectRef)
  const isContact = useGuanxiangCaptureStore(capture => capture.subjectRole === 'contact')
  return isContact ? contacts?.find(({ id }) => id === subjectRef) : self
}

function useIsHere() {
  const isHere = useRef(true)
  useEffect(() => {
    // Set again on mount, not only by useRef: in development, React's strict mode runs the cleanup
    // once and then the effect again, and the ref would otherwise stay false. It is a ref because
    // begin has to read the current value after its awaits, not the one from its render.
    isHere.current = true
    return () => {
      isHere.current = false
    }
  }, [])
  return isHere
}
