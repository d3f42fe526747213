/*
 * Draws a person as a tappable card with a title, a hint and a chevron. The selection is the
 * caller's and is also told to assistive technology through `aria-pressed`.
 */
import { classNames } from '@/ui/classNames.ts'
import { optionCardClass } from '@/ui/classRecipes.ts'
import { Icon } from '@/ui/Icon.tsx'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface SubjectRowProps {
  /**
   * Goes only into the test id: "self" gives `subject-row.self`.
   */
  id: string
  title: string
  /**
   * When missing, a paler "未填写" stands in its place.
   */
  hint?: string
  accent: boolean
  selected: boolean
  onClick: () => void
}

export function SubjectRow({ id, title, hint, accent, selected, onClick }: SubjectRowProps) {
  // An accented row has its title and chevron coloured even when unselected; the card's own style
  // gets both flags and can still tell them apart.
  const isLit = accent || selected
  return (
    <TapBox
      aria-pressed={selected}
      className={classNames(optionCardClass(selected, accent), 'cursor-pointer select-none')}
      onClick={onClick}
      {...testIdProps(`subject-row.${id}`)}
    >
      <div className="flex min-w-0 flex-col gap-4">
        <span className={classNames('truncate font-body text-16', isLit ? 'text-cinnabar' : 'text-ink')}>
          {title}
        </span>
        <span className={classNames('truncate font-ui text-12', hint ? 'text-ink-faint' : 'text-ink-ghost')}>
          {hint || '未填写'}
        </span>
      </div>
      <Icon name="chevron-right" size={16} color={isLit ? 'cinnabar' : 'ink-ghost'} />
    </TapBox>
  )
}
