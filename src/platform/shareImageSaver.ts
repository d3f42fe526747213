import { clock } from '@/shared/clock.ts'
import { downloadFile } from './downloadFile.ts'
import { loadImage } from './loadImage.ts'

export interface ShareImageSpec {
  width: number
  height: number
  templateUrl: string
  /** A QR code or logo; the picture is drawn without it when it doesn't load. */
  overlayImageUrl?: string
  filename: string
  /** For platforms that draw on a canvas of the page. */
  canvasId: string
  draw(context: CanvasRenderingContext2D, template: HTMLImageElement, overlay?: HTMLImageElement): void
}

/** After "cancelled" callers show nothing: the user closed the share sheet and knows it. */
export type ShareImageStatus = 'shared' | 'saved' | 'cancelled' | 'no-canvas' | 'error'

export interface ShareImageSaver {
  /** A PNG data URL, or nothing when the picture can't be drawn. */
  render(spec: ShareImageSpec): Promise<string | null>
  save(spec: ShareImageSpec): Promise<{ status: ShareImageStatus }>
}

const DOWNLOAD_GRACE_MS = 1000

export const shareImageSaver: ShareImageSaver = {
  async render(spec) {
    try {
      return (await draw(spec))?.toDataURL('image/png') ?? null
    } catch {
      return null
    }
  },

  async save(spec) {
    try {
      const canvas = await draw(spec)
      if (!canvas) return { status: 'no-canvas' }
      const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/png'))
      return { status: picture ? await shareOrDownload(picture, spec.filename) : 'error' }
    } catch {
      return { status: 'error' }
    }
  },
}

async function draw(spec: ShareImageSpec): Promise<HTMLCanvasElement | null> {
  const canvas = document.createElement('canvas')
  canvas.width = spec.width
  canvas.height = spec.height
  // Outside the page nothing tells it that its text is Chinese, and the browser picks other characters and fonts.
  canvas.lang = document.documentElement.lang
  const context = canvas.getContext('2d')
  if (!context) return null
  const [template, overlay] = await Promise.all([
    loadImage(spec.templateUrl),
    spec.overlayImageUrl ? loadImage(spec.overlayImageUrl).catch(() => undefined) : undefined,
  ])
  spec.draw(context, template, overlay)
  return canvas
}

async function shareOrDownload(picture: Blob, filename: string): Promise<ShareImageStatus> {
  const files = [new File([picture], filename, { type: 'image/png' })]
  if (navigator.canShare?.({ files })) {
    try {
      await navigator.share({ files })
      return 'shared'
    } catch (failure) {
      if (failure instanceof Error && failure.name === 'AbortError') return 'cancelled'
    }
  }
  const url = URL.createObjectURL(picture)
  downloadFile(url, filename)
  clock.after(DOWNLOAD_GRACE_MS, () => URL.revokeObjectURL(url))
  return 'saved'
}
