/*
 * Settles whose photos will be taken, the user's own or a contact's. The picker writes the choice
 * to the capture store and the screen redraws from there, so the component holds no state of its
 * own. For a contact a declaration has to be ticked as well before the way on opens; for the user
 * it isn't asked. The button's label names what is still to be done.
 */
import { AgreeCheckbox } from '@/account/legal/AgreeCheckbox.tsx'
import { SubjectPicker } from '@/account/subjects/SubjectPicker.tsx'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CONTACT_EDIT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { useContactSubjects, useSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { GuanxiangScreenLayout } from './GuanxiangScreenLayout.tsx'
import type { GuanxiangStepProps } from './GuanxiangStepProps.ts'

interface GuanxiangSubjectScreenProps extends GuanxiangStepProps {
  /** Somebody whom the master has named. */
  subjectRefHint?: string
}

/** What the server calls the user. */
const SELF_REF = '我'

/** Whose photos they will be. */
export function GuanxiangSubjectScreen({ onNext, subjectRefHint }: GuanxiangSubjectScreenProps) {
  const { data: self } = useSelfSubject()
  const { data: contacts = [] } = useContactSubjects()
  const subjectRef = useGuanxiangCaptureStore(capture => capture.subjectRef)
  const isContact = useGuanxiangCaptureStore(capture => capture.subjectRole === 'contact')
  const isAuthorised = useGuanxiangCaptureStore(capture => capture.subjectAuthAttestation)
  const storedHint = useGuanxiangCaptureStore(capture => capture.subjectRefHint)
  const { setSubject, setSubjectAuthAttestation } = useGuanxiangCaptureStore.getState()
  // A hint passed in wins over the one in the store; both may be missing.
  const hint = subjectRefHint ?? storedHint
  // The hint may be an id or a label, so both are compared. While the contacts are loading, or if
  // nobody matches, this is undefined and no text is shown. A hint selects nobody: the user still
  // has to pick.
  const hinted = contacts.find(({ id, label }) => id === hint || label === hint)
  // Picking oneself satisfies this at once; the declaration only counts with a contact.
  const mayShowPhotos = !isContact || isAuthorised

  return (
    <GuanxiangScreenLayout
      title="给谁看相"
      text={hinted && `老师提到「${hinted.label}」——在下面选 TA，或选其他人。`}
      condition={
        isContact && (
          <AuthorisationRow
            isAuthorised={isAuthorised}
            onToggle={() => setSubjectAuthAttestation(!isAuthorised)}
          />
        )
      }
      next={{
        label: subjectRef ? (mayShowPhotos ? '下一步' : '请勾选授权声明') : '请先选人',
        disabled: !subjectRef || !mayShowPhotos,
        // For the user, subjectId is SELF_REF and not the picker's 'self'. The attestation is left
        // out unless it applies, and resumeCapture relies on that: only where it is true does it
        // restore the subject as a contact.
        onClick: () =>
          onNext({
            subjectId: subjectRef,
            ...(isContact && isAuthorised && { subjectAuthAttestation: true }),
          }),
      }}
    >
      <SubjectPicker
        self={self ?? null}
        contacts={contacts}
        mode="guanxiang"
        selectedId={(isContact ? subjectRef : subjectRef && 'self') ?? undefined}
        onPick={id => (id === 'self' ? setSubject(SELF_REF, 'self') : setSubject(id, 'contact'))}
        onAddNew={() => routeNavigator.push(CONTACT_EDIT_PAGE_PATH)}
      />
    </GuanxiangScreenLayout>
  )
}

const AuthorisationRow = ({ isAuthorised, onToggle }: { isAuthorised: boolean; onToggle: () => void }) => (
  <label
    className="mb-14 flex animate-rise-in items-center gap-12 rounded-card border border-hair px-14 py-12 font-body text-14 text-ink-soft leading-[1.5]"
    {...testIdProps('guanxiang.authorised')}
  >
    <input type="checkbox" className="sr-only" checked={isAuthorised} onChange={onToggle} />
    <AgreeCheckbox checked={isAuthorised} />
    <span className="flex-1 text-balance">
      <Phrases>我已获得对方授权，可以用 TA 的照片做观相。</Phrases>
    </span>
  </label>
)
