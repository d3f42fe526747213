import { testIdProps } from '@/ui/testIdProps.ts'

/** The room stands still for a moment. */
export const RitualGap = () => <div className="flex-1" {...testIdProps('chat.liuyao.ritual-gap')} />
