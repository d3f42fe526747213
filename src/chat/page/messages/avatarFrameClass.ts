import { classNames } from '@/ui/classNames.ts'

/** Around an avatar beside a message, which may lead somewhere: a little larger than it, for the finger. */
export const avatarFrameClass = (onClick: unknown) =>
  classNames(
    '-m-[3px] relative box-content flex size-[38px] shrink-0 p-[3px]',
    Boolean(onClick) && 'cursor-pointer',
  )
