import { classNames } from '@/ui/classNames.ts'

/** Around an avatar beside a message, which may lead somewhere. Its badges can be tapped for themselves. */
export const avatarFrameClass = (onClick: unknown) =>
  classNames(
    'relative flex size-[38px] shrink-0',
    Boolean(onClick) && 'tap-area isolate cursor-pointer after:-z-1 active:opacity-60',
  )
