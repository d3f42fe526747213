/*
 * Draws the invite QR code on a canvas and hands it over as a PNG download, with a toast for each
 * outcome. Permission is settled first, then the link is checked, and just then is anything drawn.
 */
import { albumPermission } from '@/platform/albumPermission.ts'
import { brandLogoQrUrl } from '@/platform/assetUrl.ts'
import { downloadFile } from '@/platform/downloadFile.ts'
import { loadImage } from '@/platform/loadImage.ts'
import { notifier } from '@/platform/notifier.ts'
import { drawStyledQr } from '@/reports/poster/drawStyledQr.ts'
import { encodeQr } from '@/reports/poster/qrModules.ts'
import { buildStyledQrLayout } from '@/reports/poster/styledQrLayout.ts'

const SIZE_PX = 512

/** Saves the code of a link as a picture, and says how that went. */
export async function saveInviteQr(link: string) {
  const permission = await albumPermission.ensure()
  // The tap that brought the permission doesn't save; the user is asked to tap once more.
  if (permission === 'just-granted') return notifier.toast('已授权 · 请再点一次保存')
  if (permission === 'denied') return notifier.toast('需要相册权限才能保存')
  if (!link) return notifier.toast('请先生成邀请码')
  try {
    downloadFile(await renderInviteQrPng(link), 'tavik-invite-qr.png')
    notifier.toast('已保存到相册', { icon: 'success' })
  } catch {
    notifier.toast('保存失败，请重试', { icon: 'error' })
  }
}

async function renderInviteQrPng(link: string): Promise<string> {
  const layout = buildStyledQrLayout(encodeQr(link, 'H'))
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = SIZE_PX
  const context = canvas.getContext('2d')
  // Lands in the `catch` of `saveInviteQr` and becomes the failure toast.
  if (!context) throw new Error('There is no canvas to draw on')
  context.fillStyle = layout.paper
  // A new canvas is transparent; without this, spots left unpainted would be see-through in the
  // PNG.
  context.fillRect(0, 0, SIZE_PX, SIZE_PX)
  // A logo that fails to load doesn't stop the save: the code is drawn with `logo` undefined.
  const logo = await loadImage(brandLogoQrUrl).catch(() => undefined)
  drawStyledQr(context, layout, { ox: 0, oy: 0, codePx: SIZE_PX, logo })
  return canvas.toDataURL('image/png')
}
