import { assetUrl, SCENERY_IMAGE_BASE } from '@/platform/assetUrl.ts'

const PICTURE = `url("${assetUrl(SCENERY_IMAGE_BASE, 'leaf-bg-frame.png')}")`

/** The morning behind the first lines; it fades out downwards, and to the left where the name stands. */
export const HomeBackground = () => (
  <div
    aria-hidden
    className="pointer-events-none absolute inset-x-0 top-0 h-284 bg-center bg-cover"
    style={{ backgroundImage: PICTURE }}
  >
    <div className="absolute inset-0 bg-linear-to-b from-[calc(102*var(--spacing))] from-surface-app/0 to-surface-app" />
    <div className="absolute inset-0 bg-linear-to-r from-surface-app to-surface-app/0" />
  </div>
)
