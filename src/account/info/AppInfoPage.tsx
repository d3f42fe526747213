/*
 * Lays out the app introduction as one scrolling page: brand, downloads, abilities, first steps,
 * screenshots, notices, agreements and a footer. The wording comes from the lists in appInfoTexts
 * and is mapped straight into elements, so a new entry there appears here without a change to the
 * markup. What depends on the deployment, such as the company name and support address, comes from
 * settings and is left out when empty. The page holds no state; its taps lead to navigation, a
 * link or the clipboard.
 */
import { settings } from '@config/settings.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { APP_INFO_IMAGE_BASE, assetUrl } from '@/platform/assetUrl.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CONTACT_US_PAGE_PATH } from '@/shared/pagePaths.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { ListRow } from '@/ui/ListRow.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { LegalDocLink } from '../legal/LegalDocLink.tsx'
import { CAPABILITIES, FIRST_STEPS, NOTICES, PRODUCT_NAME, SCREENSHOTS, TAGLINE } from './appInfoTexts.ts'
import { copySupportEmail } from './copySupportEmail.ts'
import { DownloadSection } from './DownloadSection.tsx'
import { InfoPoint, InfoSection } from './InfoSection.tsx'
import { RegistrationRecord } from './RegistrationRecord.tsx'

/**
 * The lists use their own content as React keys, so titles, step numbers, file names and notices
 * must each stay unique within their list. A step's number is split off before the rest is spread,
 * since InfoPoint takes a title and a text only. The screenshots' width and height give the
 * browser their ratio before loading: a picture shown 300 px wide reserves 560 px of height. A
 * screenshot of another shape would need its own pair.
 */
export default function AppInfoPage() {
  return (
    <PageShell header={<SecondaryPageHeader title="应用介绍" onBack={backOrHome} />}>
      <div className="px-20 pt-28 pb-32" {...testIdProps('app-info.root')}>
        <Brand />
        <DownloadSection />
        <InfoSection title="应用能力">
          <div className="flex flex-col gap-14">
            {CAPABILITIES.map(capability => (
              <InfoPoint key={capability.title} {...capability} />
            ))}
          </div>
        </InfoSection>
        <InfoSection title="三步开始使用">
          <div className="flex flex-col gap-14">
            {FIRST_STEPS.map(({ number, ...step }) => (
              <div key={number} className="flex gap-12">
                <span className="flex size-22 shrink-0 items-center justify-center rounded-full bg-btn-ink font-ui text-12 text-btn-ink-on leading-none">
                  {number}
                </span>
                <InfoPoint {...step} />
              </div>
            ))}
          </div>
        </InfoSection>
        <InfoSection title="应用界面">
          <div className="flex flex-col gap-16">
            {SCREENSHOTS.map(({ file, alt }) => (
              <img
                key={file}
                className="h-auto w-full rounded-card border border-hair"
                src={assetUrl(APP_INFO_IMAGE_BASE, file)}
                alt={alt}
                // Keeps the picture's place until it is there.
                width={750}
                height={1400}
                loading="lazy"
                {...testIdProps('app-info.screenshot')}
              />
            ))}
          </div>
        </InfoSection>
        <InfoSection title="重要说明">
          <div className="flex flex-col gap-8 font-body text-12 text-ink-soft leading-[1.8]">
            {NOTICES.map(notice => (
              <p key={notice}>{notice}</p>
            ))}
          </div>
        </InfoSection>
        <AgreementsSection />
        <footer className="mt-32 text-center font-ui text-12 text-ink-ghost">
          <RegistrationRecord testId="app-info.icp-beian" className="underline underline-offset-[3px]" />
          {settings.companyName && <p>© {settings.companyName}</p>}
        </footer>
      </div>
    </PageShell>
  )
}

/**
 * The logo has an empty alt because the product name stands right below it as text, and a screen
 * reader would otherwise announce the brand twice. The company line disappears when
 * settings.companyName is empty.
 */
const Brand = () => (
  <div className="flex flex-col items-center text-center" {...testIdProps('app-info.brand-mark')}>
    <img
      className="size-56 rounded-14 object-contain"
      src={assetUrl(APP_INFO_IMAGE_BASE, 'logo-144x144.png')}
      alt=""
      {...testIdProps('app-info.logo')}
    />
    <p className="mt-12 font-brush text-26 text-ink">{PRODUCT_NAME}</p>
    <p className="mt-6 text-balance font-body text-13 text-ink-soft leading-[1.7]">{TAGLINE}</p>
    {settings.companyName && <p className="mt-6 font-ui text-12 text-ink-soft">{settings.companyName}</p>}
  </div>
)

/**
 * The support row is wrapped in a condition, so an empty address leaves no blank row behind. The
 * contact row carries lastInGroup and has to stay at the end, whether or not the address is shown.
 * Each row sits in a div that carries its test id.
 */
const AgreementsSection = () => (
  <InfoSection title="协议与联系">
    <p className="mb-8 font-body text-14 text-ink-soft *:relative *:tap-area">
      <LegalDocLink doc="user" tone="body" /> · <LegalDocLink doc="privacy" tone="body" />
    </p>
    {settings.supportEmail && (
      <div {...testIdProps('app-info.support-email')}>
        <ListRow label="客服邮箱" value={settings.supportEmail} chevron={false} onClick={copySupportEmail} />
      </div>
    )}
    <div {...testIdProps('app-info.contact-link')}>
      <ListRow label="联系我们" lastInGroup onClick={() => routeNavigator.push(CONTACT_US_PAGE_PATH)} />
    </div>
  </InfoSection>
)
