import { birthAndGenderLine } from '@/shared/birth/birthText.ts'
import type { Subject } from '@/shared/Subject.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualScreenColumn } from '../kit/RitualScreenColumn.tsx'
import { RitualTitle } from '../kit/RitualTitledPanel.tsx'
import { findSubjectById } from '../kit/subjects/findSubjectById.ts'
import type { RitualCandidate } from '../payloads/ritualCandidates.ts'

interface RitualSubjectPickerProps {
  candidates: readonly RitualCandidate[]
  selfSubject: Subject | null
  contactSubjects?: readonly Subject[]
  pending?: boolean
  onPick: (candidate: RitualCandidate) => void
  onAddNew: () => void
}

export function RitualSubjectPicker({
  candidates,
  selfSubject,
  contactSubjects,
  pending = false,
  onPick,
  onAddNew,
}: RitualSubjectPickerProps) {
  const self = candidates.find(({ kind }) => kind === 'self')
  const contacts = candidates.filter(({ kind }) => kind === 'contact')

  function birthLine({ id, hasBirth }: RitualCandidate): string {
    const subject = findSubjectById(id, selfSubject, contactSubjects)
    if (subject) return birthAndGenderLine(subject)
    return hasBirth ? '生辰已填' : '未填生辰'
  }

  return (
    <RitualScreenColumn className="animate-mask-in pt-[calc(env(safe-area-inset-top,0px)+72px)]">
      <RitualTitle className="mb-20 whitespace-nowrap">为谁排盘</RitualTitle>
      <div
        inert={pending}
        className={classNames(
          'mx-auto flex min-h-0 w-full max-w-480 flex-1 flex-col gap-10 overflow-y-auto overscroll-contain px-(--tv-ritual-page-x) pb-40 transition-opacity',
          pending && 'opacity-58',
        )}
      >
        <Caption>自己</Caption>
        {self && (
          <PersonRow label={self.label} line="用你自己的生辰排盘" isOwn onClick={() => onPick(self)} />
        )}
        <Caption className="mt-14">{`亲朋好友${contacts.length > 0 ? ` · ${contacts.length} 位` : ''}`}</Caption>
        {contacts.length === 0 && (
          <p className="font-body text-14 text-ink-faint leading-[1.7]">
            还没有添过亲友——添一位，往后给 TA 算便能直接选。
          </p>
        )}
        {contacts.map(contact => (
          <PersonRow
            key={contact.id}
            label={contact.label}
            line={birthLine(contact)}
            onClick={() => onPick(contact)}
          />
        ))}
        <button
          type="button"
          className="mt-4 h-52 w-full shrink-0 rounded-14 border border-cinnabar/70 border-dashed font-body text-15 text-cinnabar-2 active:bg-cinnabar/10"
          onClick={onAddNew}
          {...testIdProps('chat.liuyao.subject-add')}
        >
          ＋ 新的人
        </button>
      </div>
    </RitualScreenColumn>
  )
}

const Caption = ({ children, className }: { children: string; className?: string }) => (
  <span className={classNames('font-body text-12 text-ink-faint tracking-[0.12em]', className)}>
    {children}
  </span>
)

interface PersonRowProps {
  label: string
  line: string
  isOwn?: boolean
  onClick: () => void
}

const PersonRow = ({ label, line, isOwn, onClick }: PersonRowProps) => (
  <button
    type="button"
    className={classNames(
      'flex w-full shrink-0 items-center gap-12 rounded-14 border px-16 py-13 text-left active:bg-paper-2',
      isOwn ? 'border-cinnabar/80 bg-cinnabar/10' : 'border-hair bg-paper-card',
    )}
    onClick={onClick}
    {...testIdProps('chat.liuyao.subject-row')}
  >
    <span className="flex min-w-0 flex-1 flex-col gap-4">
      <span className={classNames('truncate font-body text-17', isOwn ? 'text-cinnabar-2' : 'text-ink')}>
        {label}
      </span>
      <span className="truncate font-ui text-12 text-ink-faint">{line}</span>
    </span>
    <Icon name="chevron-right" size={16} color={isOwn ? 'cinnabar-2' : 'ink-faint'} />
  </button>
)
