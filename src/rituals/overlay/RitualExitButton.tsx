import { testIdProps } from '@/ui/testIdProps.ts'

export const RitualExitButton = ({ onClick, testId }: { onClick: () => void; testId: string }) => (
  <button
    type="button"
    className="tv-ritual-exit tap-area absolute left-[18px] z-62 cursor-pointer rounded-full border border-[rgba(245,241,234,.35)] px-[13px] py-[7px] font-body text-13 text-[#f2eee7e0] leading-none tracking-[1px] active:opacity-60"
    onClick={onClick}
    {...testIdProps(testId)}
  >
    退出
  </button>
)
