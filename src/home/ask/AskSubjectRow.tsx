/*
 * Shows who the question is about, as one round slot or, for a pair skill, as the user and a
 * partner side by side. The skill's asksAbout picks the layout and decides whether a slot can be
 * tapped, and askedPeople finds the persons in the state and contacts. Tapping only asks the
 * parent to open the picker.
 */
import type { ReactNode } from 'react'
import { resolveIdentityAvatarUrl } from '@/shared/chat/identityAvatarUrl.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'
import { Avatar } from '@/ui/Avatar.tsx'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { personTag } from './askPeopleTexts.ts'
import { askSkill } from './askSkills.ts'
import { type AskState, askedPeople } from './askState.ts'

interface AskSubjectRowProps {
  state: AskState
  profile?: ProfileOverview
  onOpenPicker: () => void
}

/** Whom the question is about. */
export function AskSubjectRow({ state, profile, onOpenPicker }: AskSubjectRowProps) {
  const { asksAbout } = askSkill(state.sel)
  // Person is undefined when the question is about the user, who then gets the avatar and the
  // caption 自己. Partner is undefined when there are no contacts; that slot stays empty but can
  // still be tapped.
  const { person, partner } = askedPeople(state, profile?.contacts ?? [])
  // Used by either layout. The gender of the user's own birth record goes before that of the
  // profile.
  const self = (
    <Avatar
      url={resolveIdentityAvatarUrl(profile?.identity)}
      gender={profile?.self?.gender ?? profile?.gender}
      size={48}
    />
  )
  // For a pair only the partner's slot opens the picker. A single slot opens it for 'anyone', but
  // for 'me' it gets no handler and is disabled.
  return (
    <div className="flex justify-center gap-22" {...testIdProps('ask.subject')}>
      {asksAbout === 'pair' ? (
        <>
          <SubjectSlot caption="自己" tid="ask.subject.self">
            {self}
          </SubjectSlot>
          <span className="font-brush text-20 text-ochre leading-[calc(52*var(--spacing))] [text-shadow:var(--text-shadow-he)]">
            合
          </span>
          <SubjectSlot caption={partner?.label} tid="ask.subject.ta" onClick={onOpenPicker}>
            <PersonTag person={partner} />
          </SubjectSlot>
        </>
      ) : (
        <SubjectSlot
          caption={person ? person.label : '自己'}
          tid="ask.subject.single"
          onClick={asksAbout === 'anyone' ? onOpenPicker : undefined}
        >
          {person ? <PersonTag person={person} /> : self}
        </SubjectSlot>
      )}
    </div>
  )
}

function PersonTag({ person }: { person?: Subject }) {
  // A colleague gives 同事, of length 2, in the smaller type; 欧阳雪 without a relation gives 欧 in the
  // larger one. Nobody at all gives an empty circle.
  const tag = personTag(person?.label ?? '', person?.relation)
  return (
    <span
      className={classNames(
        'flex size-[48px] items-center justify-center rounded-full bg-slot-other font-brush text-slot-rel-ink leading-none',
        tag.length > 1 ? 'text-12' : 'text-15',
      )}
    >
      {tag}
    </span>
  )
}

interface SubjectSlotProps {
  caption?: string
  /** With it the slot can be given to somebody else. */
  onClick?: () => void
  tid: string
  children: ReactNode
}

/**
 * The one handler decides both whether the button is enabled and whether the swap badge is drawn,
 * so the two can't disagree. The caption keeps its height when it is empty.
 */
const SubjectSlot = ({ caption, onClick, tid, children }: SubjectSlotProps) => (
  <button
    type="button"
    disabled={!onClick}
    className="flex w-80 flex-col items-center"
    onClick={onClick}
    {...testIdProps(tid)}
  >
    <span className="relative flex rounded-full border-2 border-white shadow-tile">
      {children}
      {onClick && (
        <span className="absolute -right-4 -bottom-2 flex size-17 items-center justify-center rounded-full bg-ochre">
          <Icon name="arrow-left-right" color="#fff" size={10} strokeWidth={2.2} />
        </span>
      )}
    </span>
    <span className="mt-6 h-18 w-full truncate text-center font-keben text-12 text-ink leading-[calc(18*var(--spacing))] [text-shadow:var(--text-shadow-subject)]">
      {caption}
    </span>
  </button>
)
