import { classNames } from '@/ui/classNames.ts'

/** The round controls beside the text field. */
export const composerControlClass = (isDisabled = false) =>
  classNames(
    'tap-area relative flex size-[40px] shrink-0 items-center justify-center rounded-full',
    isDisabled ? 'pointer-events-none opacity-30' : 'cursor-pointer active:bg-paper-3',
  )
