import { settings } from '@config/settings.ts'
import { copyText } from '@/platform/clipboard.ts'
import { notifier } from '@/platform/notifier.ts'

export async function copySupportEmail() {
  try {
    await copyText(settings.supportEmail)
    notifier.toast('已复制')
  } catch {
    notifier.toast('复制失败', { icon: 'error' })
  }
}
