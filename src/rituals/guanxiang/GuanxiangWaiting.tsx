import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/** The photos are being read. Nobody has to stay for it. */
export const GuanxiangWaiting = ({ children }: { children: string }) => (
  <div
    className="flex min-h-0 flex-1 animate-mask-in flex-col items-center justify-center gap-10 px-22 text-center"
    {...testIdProps('guanxiang.waiting')}
  >
    <TaijiSpinner size={46} spinSeconds={2.5} className="mb-14" />
    <p className="font-body text-16 text-ink leading-[1.7]">{children}</p>
    <p className="font-ui text-12 text-ink-faint">做好会推送给你,可先离开</p>
  </div>
)
