import { optionRowClass } from '@/ui/classRecipes.ts'

interface ChoiceChipProps {
  label: string
  selected?: boolean
  onClick: () => void
}

/** One of several answers, in a row of its own. */
export const ChoiceChip = ({ label, selected, onClick }: ChoiceChipProps) => (
  <button type="button" className={`${optionRowClass(selected)} cursor-pointer font-chat`} onClick={onClick}>
    <span className="truncate">{label}</span>
  </button>
)
