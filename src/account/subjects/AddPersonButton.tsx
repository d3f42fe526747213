import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/** The empty place at the end of a list of people. */
export const AddPersonButton = ({ children, onClick }: { children: string; onClick: () => void }) => (
  <TapBox
    className="flex h-50 cursor-pointer select-none items-center justify-center rounded-card border border-cinnabar-mist border-dashed font-body text-15 text-cinnabar active:bg-cinnabar-soft"
    onClick={onClick}
    {...testIdProps('add-person')}
  >
    {children}
  </TapBox>
)
