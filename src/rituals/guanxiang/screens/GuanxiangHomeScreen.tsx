/*
 * Lets the user choose between a face and a palm reading, depending on what the admission query
 * says. While a reading is being made, a notice takes the place of both cards, so no second one
 * can be started from here. While the query is loading, the cards are there but disabled. A failed
 * load adds a note with a retry below, whichever of the two is shown.
 */
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import { useGuanxiangAdmission } from '@/state/hooks/guanxiangHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface GuanxiangHomeScreenProps {
  spaceId: string | null
  /**
   * Only reports the choice; putting the branch into the capture store is left to the caller.
   */
  onPickBranch: (branch: GuanxiangBranch) => void
}

/** The face or the palms. */
export function GuanxiangHomeScreen({ spaceId, onPickBranch }: GuanxiangHomeScreenProps) {
  // Until a first answer arrives, data?.busy is falsy and the cards are rendered; isLoading is
  // what keeps them from being pressed in the meantime.
  const { data, isLoading, isError, refetch } = useGuanxiangAdmission(spaceId)
  return (
    <div className="safe-mt-exit flex min-h-0 flex-1 animate-mask-in flex-col overflow-y-auto px-22">
      <div className="mx-auto my-auto flex w-full max-w-400 flex-col gap-16 pt-40 pb-96">
        <h1 className="text-center font-brush text-24 text-ink leading-[1.4] tracking-[1px]">栖岩观相</h1>
        <p className="mb-16 text-balance text-center font-body text-14 text-ink-soft leading-[1.7]">
          照片相术 · 面相看气色格局 · 手相看纹路寿数
        </p>
        {data?.busy ? (
          <PaperCard className="text-center" data-testid="guanxiang.busy">
            <p className="font-body text-16 text-ink leading-[1.7]">你有一份观相正在生成中</p>
            <p className="mt-4 font-body text-13 text-ink-faint">做好会推送给你,先不用重复开始。</p>
          </PaperCard>
        ) : (
          <>
            <GuanxiangBranchCard
              title="面相"
              desc="正面 + 左右 45° 三张 · 需实际年龄与性别"
              disabled={isLoading}
              onPick={() => onPickBranch('face')}
              testId="guanxiang.branch.face"
            />
            <GuanxiangBranchCard
              title="手相"
              desc="左掌 + 右掌两张 · 男左女右取寿数"
              disabled={isLoading}
              onPick={() => onPickBranch('palm')}
              testId="guanxiang.branch.palm"
            />
          </>
        )}
        {isError && (
          <div className="mt-8 flex flex-col items-center gap-12 font-body text-13 text-ink-faint">
            准入状态加载失败
            <Button variant="secondary" onClick={refetch}>
              重试
            </Button>
          </div>
        )}
      </div>
    </div>
  )
}

interface GuanxiangBranchCardProps {
  title: string
  desc: string
  disabled: boolean
  onPick: () => void
  testId: string
}

/**
 * The native disabled attribute does the blocking, so onPick needs no check of its own, and the
 * dimmed look hangs on the same attribute.
 */
const GuanxiangBranchCard = ({ title, desc, disabled, onPick, testId }: GuanxiangBranchCardProps) => (
  <button
    type="button"
    disabled={disabled}
    className="rounded-card border border-hair bg-paper-card px-20 py-22 text-left shadow-paper transition-opacity active:bg-paper-2 disabled:opacity-50"
    onClick={onPick}
    {...testIdProps(testId)}
  >
    <span className="block font-brush text-24 text-ink leading-[1.4] tracking-[1px]">{title}</span>
    <span className="mt-6 block font-body text-13 text-ink-faint leading-[1.6]">{desc}</span>
  </button>
)
