/*
 * Draws a small text button with a chevron, for the entries to further credit pages; where it
 * leads is up to the caller's `onTap`.
 */
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface CreditsLinkProps {
  label: string
  onTap(): void
  testId: string
}

export const CreditsLink = ({ label, onTap, testId }: CreditsLinkProps) => (
  <button
    type="button"
    className="tap-area relative flex shrink-0 items-center gap-2 font-body text-13 text-ink-soft"
    onClick={onTap}
    {...testIdProps(testId)}
  >
    {label}
    <Icon name="chevron-right" size={14} color="ink-faint" />
  </button>
)
