import { useRef, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { useShareMessage } from '@/pagestack/shareMessage.ts'
import { defaultShareCoverUrl } from '@/platform/assetUrl.ts'
import { copyAndTell } from '@/platform/copyAndTell.ts'
import { notifier } from '@/platform/notifier.ts'
import { reportPdfDownloader } from '@/platform/reportPdfDownloader.ts'
import type { SkillId } from '@/shared/reports/reportTypes.ts'
import type { SharedReportView } from '@/shared/shareTexts.ts'
import { useInviteCode } from '@/state/inviteStore.ts'
import type { ReportCoverModel } from '../ReportKind.ts'
import { createShareLinks } from './createShareLinks.ts'
import { downloadReportPdf } from './downloadReportPdf.ts'
import { reportShareMessage, reportShareTitle, withLiteView } from './reportShareMessage.ts'
import { useReportCover } from './useReportCover.ts'

interface ReportShareOptions {
  skill: SkillId
  /** Empty for a report that nobody else could open. */
  artifactId: string
  view?: SharedReportView
  /** Null until the report is there. */
  coverModel: ReportCoverModel | null
  canvasId: string
}

/** Passes a report on: as a link, as a message of the surrounding app, as a PDF. */
export function useReportShare({ skill, artifactId, view, coverModel, canvasId }: ReportShareOptions) {
  const [sheetVisible, setSheetVisible] = useState(false)
  const [isMakingLink, setMakingLink] = useState(false)
  const sheetNumber = useRef(0)
  const [links] = useState(() => createShareLinks(id => quietApiClient.shareSkillArtifact(id)))
  const cover = useReportCover(coverModel, canvasId)
  const inviteCode = useInviteCode()

  useShareMessage(() =>
    reportShareMessage({
      title: reportShareTitle(skill),
      token: links.held(artifactId)?.token,
      inviteCode,
      imageUrl: cover ?? defaultShareCoverUrl,
      view,
    }),
  )

  function closeSheet() {
    sheetNumber.current += 1
    setSheetVisible(false)
    setMakingLink(false)
  }

  /** Undefined once the user has given up waiting. */
  async function makeLink() {
    const own = sheetNumber.current
    setMakingLink(true)
    const link = await links.get(artifactId)
    if (own !== sheetNumber.current) return undefined
    setMakingLink(false)
    return link
  }

  return {
    canShare: artifactId !== '',
    sheetVisible,
    openSheet() {
      setSheetVisible(true)
      void makeLink()
    },
    closeSheet,
    /** Nothing can be copied until then: browsers let a page do that only right after a tap. */
    isMakingLink,
    async copyLink() {
      const link = await makeLink()
      if (link === undefined) return
      closeSheet()
      if (!link) return notifier.toast('生成链接失败', { icon: 'error' })
      await copyAndTell(withLiteView(link.shareUrl, view), '链接已复制')
    },
    async downloadPdf() {
      closeSheet()
      if (!artifactId) return
      await downloadReportPdf(artifactId, {
        api: quietApiClient,
        downloader: reportPdfDownloader,
        notifier,
      })
    },
  }
}
