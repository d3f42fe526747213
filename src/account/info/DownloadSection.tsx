/*
 * Lists the app's downloads, one row for each system. A row is a button that is disabled when it
 * gets no onClick, so leaving out the handler is how a platform is marked as not yet available.
 */
import { settings } from '@config/settings.ts'
import type { ReactNode } from 'react'
import { linkOpener } from '@/platform/linkOpener.ts'
import { BasicIcon } from '@/ui/icons/BasicIcon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { InfoSection } from './InfoSection.tsx'

/**
 * Read once when the module loads. The address decides three things together: the hint, the click
 * handler and the arrow. If it is empty, the Android row stays visible but greyed out.
 */
const { androidPackageUrl } = settings

export const DownloadSection = () => (
  <InfoSection title="下载应用">
    <div className="flex flex-col gap-10">
      <DownloadRow
        label="Android"
        hint={androidPackageUrl ? '下载安装包（APK）' : '安卓安装包暂未开放'}
        onClick={androidPackageUrl ? () => linkOpener.open(androidPackageUrl) : undefined}
        testId="app-info.download-android"
      >
        {androidPackageUrl && <BasicIcon name="chevron-right" size={16} color="ink-ghost" />}
      </DownloadRow>
      <DownloadRow label="iOS" hint="苹果版即将到来" testId="app-info.download-ios">
        <span className="rounded-full border border-hair px-10 py-3 font-ui text-11 text-ink-soft">
          敬请期待
        </span>
      </DownloadRow>
    </div>
  </InfoSection>
)

/**
 * The children stand at the right end of the row: an arrow for a download that is there, a badge
 * for one that is still to come.
 */
interface DownloadRowProps {
  label: string
  hint: string
  /** Without it there is nothing to download yet. */
  onClick?: () => void
  testId: string
  children?: ReactNode
}

const DownloadRow = ({ label, hint, onClick, testId, children }: DownloadRowProps) => (
  <button
    type="button"
    disabled={!onClick}
    className="flex w-full items-center justify-between gap-12 rounded-card border border-hair bg-paper-card px-16 py-12 text-left disabled:opacity-50"
    onClick={onClick}
    {...testIdProps(testId)}
  >
    <span>
      <span className="block font-body text-15 text-ink">{label}</span>
      <span className="block font-ui text-12 text-ink-soft">{hint}</span>
    </span>
    {children}
  </button>
)
