import type { ReportCardInventory } from '@/api/commerce/parseReportCardInventory.ts'

/** Stands in the place of the cards until they can be seen. */
export const InventoryNote = ({ read }: { read: ReportCardInventory | null }) => (
  <p className="animate-mask-in whitespace-pre-line pt-96 text-center font-body text-14 text-ink-faint leading-[1.9] [animation-delay:300ms]">
    {read ? '暂时看不到你的报告卡\n稍后再试' : '加载中…'}
  </p>
)
