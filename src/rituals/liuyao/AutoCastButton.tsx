import { testIdProps } from '@/ui/testIdProps.ts'

/** For developers, who have cast enough. */
export const AutoCastButton = ({ onClick }: { onClick: () => void }) => (
  <button
    type="button"
    className="absolute bottom-76 left-1/2 z-8 h-42 -translate-x-1/2 rounded-full bg-cinnabar px-22 font-body text-15 text-on-fill"
    onClick={onClick}
    {...testIdProps('chat.liuyao.auto-cast')}
  >
    一键打卦
  </button>
)
