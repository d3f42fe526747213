// For the build for computers. Here `GoodsConfirmSheet` opens the store.
import { buildQrMatrix } from '@/reports/poster/qrModules.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

const GOODS_QR_QUIET_MODULES = 4
const SMALLEST_CELL_PX = 3

/** A product's page as a code, for whoever buys with the phone what they see on a computer. */
export function GoodsStoreQr({ value, sizePx = 200 }: { value: string; sizePx?: number }) {
  const rows = buildQrMatrix(value)
  if (!rows) return null
  const cellPx = Math.max(SMALLEST_CELL_PX, Math.floor(sizePx / rows.length))
  const darkCells = rows.map((row, y) =>
    row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')).join(''),
  )
  return (
    <div
      className="w-fit rounded-[8px] bg-white"
      style={{ padding: GOODS_QR_QUIET_MODULES * cellPx }}
      {...testIdProps('chat.goods.qr')}
    >
      <svg
        width={rows.length * cellPx}
        height={rows.length * cellPx}
        viewBox={`0 0 ${rows.length} ${rows.length}`}
        shapeRendering="crispEdges"
        aria-hidden
      >
        <path d={darkCells.join('')} />
      </svg>
    </div>
  )
}
