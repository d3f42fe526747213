/*
 * Fetches a report's PDF and hands it to the platform's downloader, showing a loading sign until
 * either step fails or both are done.
 */
import type { Notifier } from '@/platform/notifier.ts'
import type { ReportPdf, ReportPdfDownloader } from '@/platform/reportPdfDownloader.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'

interface DownloadReportPdfDeps {
  api: { getSkillArtifactPdfDownload(artifactId: string): Promise<ReportPdf> }
  downloader: ReportPdfDownloader
  notifier: Pick<Notifier, 'toast' | 'loading' | 'hideLoading'>
}

/** Rejects after it has told the user. */
export async function downloadReportPdf(
  artifactId: string,
  { api, downloader, notifier }: DownloadReportPdfDeps,
): Promise<ReportPdf> {
  // Reserved before the first await, while the caller's tap is still being handled. Without
  // `reserve` the slot is undefined, and there is nothing to cancel after a failure.
  const slot = downloader.reserve?.()
  const startedIn = currentSessionNumber()
  notifier.loading('PDF生成中…')
  try {
    const pdf = await api.getSkillArtifactPdfDownload(artifactId)
    await downloader.open(pdf, slot)
    return pdf
  } catch (error) {
    if (slot !== undefined) downloader.cancel?.(slot)
    // That the login has ended was told already.
    if (startedIn === currentSessionNumber()) notifier.toast('PDF下载失败,请稍后再试')
    throw error
  } finally {
    notifier.hideLoading()
  }
}
