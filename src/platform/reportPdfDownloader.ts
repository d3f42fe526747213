import { downloadFile } from './downloadFile.ts'

export interface ReportPdf {
  url: string
  filename?: string
}

export interface ReportPdfDownloader {
  open(pdf: ReportPdf, reservation?: unknown): Promise<void>
  /** Where a window must be opened in the user's own tap: taken before the file is known. */
  reserve?(): unknown
  cancel?(reservation: unknown): void
}

export const reportPdfDownloader: ReportPdfDownloader = {
  async open({ url, filename }) {
    downloadFile(url, safePdfFileName(filename))
  },
}

const FALLBACK_NAME = 'report.pdf'

export function safePdfFileName(name?: string): string {
  const safe = (name ?? '')
    // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what a file name must not hold
    .replace(/[\\/:*?"<>|\u0000-\u001f\u007f]+/g, '_')
    .replace(/\s+/g, ' ')
    .trim()
    .replace(/^\.+/, '')
  return safe || FALLBACK_NAME
}
