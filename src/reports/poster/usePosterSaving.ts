import { albumPermission } from '@/platform/albumPermission.ts'
import { notifier } from '@/platform/notifier.ts'
import { type ShareImageSpec, type ShareImageStatus, shareImageSaver } from '@/platform/shareImageSaver.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'

interface PosterSavingTexts {
  /** The phone has just given its permission, and wants another tap. */
  allowed: string
  saved: string
}

interface MadePoster {
  spec: ShareImageSpec
  /** Told in place of the success: what the poster had to go without. */
  flaw?: string | null
}

/** Makes a poster, shares or saves it and tells how that went. */
export function usePosterSaving(texts: PosterSavingTexts) {
  const { isRunning, run } = useOneAtATime()

  async function save(make: () => Promise<MadePoster>) {
    const permission = await albumPermission.ensure()
    if (permission === 'just-granted') return notifier.toast(texts.allowed)
    if (permission === 'denied') return notifier.toast('需要相册权限才能保存画卷')

    notifier.loading('生成分享图…')
    try {
      const { spec, flaw } = await make()
      const { status } = await shareImageSaver.save(spec)
      tell(status, texts.saved, flaw)
    } catch {
      tell('error')
    } finally {
      notifier.hideLoading()
    }
  }

  return { isSaving: isRunning, savePoster: (make: () => Promise<MadePoster>) => run(() => save(make)) }
}

function tell(status: ShareImageStatus, saved = '', flaw?: string | null) {
  // Who closed the share sheet knows it.
  if (status === 'cancelled') return
  if (status === 'no-canvas') return notifier.toast('当前环境暂不支持出图')
  if (status === 'error') return notifier.toast('生成失败，请重试', { icon: 'error' })
  if (flaw) return notifier.toast(flaw)
  notifier.toast(status === 'shared' ? '已分享' : saved, { icon: 'success' })
}
