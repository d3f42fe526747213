import type { ColorRemap } from './colorText.ts'
import { LITE_TEXTURE_SIZE, liteTextureBackground } from './scenery.ts'
import { useThemeColor } from './useThemeColor.ts'

/** Writing paper behind the whole report, with a landscape at its top that fades into it. */
export function SceneryBackdrop({ scenery }: { scenery: (remap: ColorRemap) => string }) {
  const remap = useThemeColor()
  const paper = remap('#faf6ef')
  return (
    <div
      className="pointer-events-none absolute inset-0"
      style={{ background: `${liteTextureBackground(remap)} 0 0 / ${LITE_TEXTURE_SIZE} ${paper}` }}
    >
      <div
        className="h-210"
        style={{
          background: `linear-gradient(transparent 48%, ${paper}), ${scenery(remap)} top / cover no-repeat`,
        }}
      />
    </div>
  )
}
