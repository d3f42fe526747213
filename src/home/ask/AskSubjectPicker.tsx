/*
 * Lets the user choose whom the question is about, in a modal list of the user and the contacts.
 * Whether it is open comes from the state's taPick, and the selected skill decides which rows
 * there are and which one is marked. A pick goes to the parent as an id, and adding a person
 * closes the list and leads to the contact editor.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import { CONTACT_EDIT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { Subject } from '@/shared/Subject.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { ModalLayer } from '@/ui/layers/ModalLayer.tsx'
import { ModalPanel } from '@/ui/layers/ModalPanel.tsx'
import { useLastVisible } from '@/ui/layers/useLastVisible.ts'
import { usePresence } from '@/ui/layers/usePresence.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { formatPaddedBirthDate, relationTag } from './askPeopleTexts.ts'
import { askSkill } from './askSkills.ts'
import { type AskState, askedPeople } from './askState.ts'

interface AskSubjectPickerProps {
  state: AskState
  /**
   * Without it the list has no rows, but a person can still be added.
   */
  profile?: ProfileOverview
  /** Null for the user. */
  onPick: (id: string | null) => void
  /**
   * Called by the mask, by the panel and before leaving for the contact editor.
   */
  onClose: () => void
}

export function AskSubjectPicker({ state, profile, onPick, onClose }: AskSubjectPickerProps) {
  const visible = state.taPick
  const { shown, closing } = usePresence(visible)
  // The rows are built from this state and not from the live one, so that what is marked doesn't
  // jump while the picker closes.
  const shownState = useLastVisible(visible, state)
  // Must stay below the hooks: React needs them called in the same order on each render, open or
  // not.
  if (!shown) return null

  const contacts = profile?.contacts ?? []
  const { person, partner } = askedPeople(shownState, contacts)
  const isPair = askSkill(shownState.sel).asksAbout === 'pair'
  // A row is marked by identity, so this must be the very object from contacts. For a skill about
  // one person, undefined marks the user's own row. For a pair that row is missing, since the user
  // is one of the two anyway, and the first contact is marked if nobody was chosen.
  const selected = isPair ? partner : person

  function addPerson() {
    // Closes first, so the picker isn't still open when the user comes back from the editor.
    onClose()
    routeNavigator.push(CONTACT_EDIT_PAGE_PATH)
  }

  return (
    <ModalLayer closing={closing} onClose={onClose} className="px-20 pt-150" maskTestId="ask.picker.scrim">
      <ModalPanel
        visible={visible}
        title="问谁"
        onClose={onClose}
        className="mx-auto max-w-400 rounded-16 bg-paper-card"
      >
        <div
          className="flex max-h-[calc(100dvh-246*var(--spacing))] flex-col text-left font-keben text-ink"
          {...testIdProps('ask.picker')}
        >
          <div className="min-h-0 flex-1 overflow-y-auto px-18 pt-6" {...testIdProps('ask.picker.scroll')}>
            {!isPair && profile?.self && (
              <AskPickerRow
                subject={profile.self}
                name="自己"
                isSelected={!selected}
                onPick={() => onPick(null)}
              />
            )}
            {contacts.map(contact => (
              <AskPickerRow
                key={contact.id}
                subject={contact}
                name={contact.label}
                isSelected={contact === selected}
                onPick={() => onPick(contact.id)}
              />
            ))}
          </div>
          <button
            type="button"
            className="flex h-52 shrink-0 items-center justify-center gap-6 text-14 text-ochre-d"
            onClick={addPerson}
            {...testIdProps('ask.picker.add')}
          >
            <Icon name="plus" color="ochre-d" size={15} />
            新建档案
          </button>
        </div>
      </ModalPanel>
    </ModalLayer>
  )
}

interface AskPickerRowProps {
  subject: Subject
  /**
   * Given apart from the subject, because the user's own row reads 自己 instead of a label.
   */
  name: string
  isSelected: boolean
  onPick: () => void
}

function AskPickerRow({ subject, name, isSelected, onPick }: AskPickerRowProps) {
  // Undefined for no relation and for 'other'; the tag is then left out.
  const relation = relationTag(subject.relation)
  const isFemale = subject.gender === 'female'
  // The date has a minimum width and the check's column keeps its width even when empty, so dates
  // stay aligned whichever row is marked.
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      className="flex h-50 w-full items-center gap-6 border-hair-ink-06 border-b text-left"
      onClick={onPick}
      {...testIdProps('ask.picker.row')}
    >
      <span className={classNames('min-w-0 truncate text-15', isSelected && 'font-bold')}>{name}</span>
      {relation && (
        <span
          className="shrink-0 rounded-4 bg-ochre-10 px-5 text-10 text-ochre-d leading-[calc(16*var(--spacing))]"
          {...testIdProps('ask.picker.row.relation')}
        >
          {relation}
        </span>
      )}
      <Icon
        name={isFemale ? 'venus' : 'mars'}
        color={isFemale ? 'sex-female' : 'sex-male'}
        size={13}
        strokeWidth={2}
      />
      <span className="ml-auto min-w-94 shrink-0 whitespace-nowrap text-right font-ui text-12 text-ink-warm-50 tabular-nums">
        {formatPaddedBirthDate(subject)}
      </span>
      <span className="flex w-16 shrink-0 justify-end">
        {isSelected && <Icon name="check" color="ochre" size={14} strokeWidth={2.2} />}
      </span>
    </button>
  )
}
