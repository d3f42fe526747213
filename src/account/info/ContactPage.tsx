/*
 * Offers the ways to reach support: copying the mail address, or opening a dialog with the QR code
 * of the WeChat service account. The page owns the one piece of state, whether the code is shown.
 * The account row sets it, and the dialog clears it through onClose. The registration number sits
 * in the shell's footer, apart from the content.
 */
import { settings } from '@config/settings.ts'
import { useState } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { APP_INFO_IMAGE_BASE, assetUrl } from '@/platform/assetUrl.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { ListRow } from '@/ui/ListRow.tsx'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { PRODUCT_NAME } from './appInfoTexts.ts'
import { copySupportEmail } from './copySupportEmail.ts'
import { RegistrationRecord } from './RegistrationRecord.tsx'

export function ContactPage() {
  const [isCodeShown, setCodeShown] = useState(false)

  // The dialog goes into the shell's overlay slot rather than among the rows. It is rendered all
  // the time, and only its visible flag changes. The footer adds 12px to the safe-area inset, so
  // on a device with a 34px inset it keeps 46px free below the number.
  return (
    <PageShell
      header={<SecondaryPageHeader title="联系我们" onBack={backOrHome} />}
      bodyClassName="px-20 pt-16 pb-32"
      footer={
        <div className="pb-[calc(env(safe-area-inset-bottom,0px)+12px)] text-center">
          <RegistrationRecord testId="contact.icp-beian" />
        </div>
      }
      overlay={<ServiceAccountDialog visible={isCodeShown} onClose={() => setCodeShown(false)} />}
    >
      <p className="mb-8 px-2 font-body text-13 text-ink-soft">有问题或建议，欢迎找我们。</p>
      {settings.supportEmail && (
        <ListRow label="客服邮箱" value={settings.supportEmail} chevron={false} onClick={copySupportEmail} />
      )}
      <ListRow label="微信服务号" value={PRODUCT_NAME} lastInGroup onClick={() => setCodeShown(true)} />
    </PageShell>
  )
}

interface ServiceAccountDialogProps {
  visible: boolean
  onClose: () => void
}

/**
 * Holds no state of its own: closing only calls onClose, and the owner must then pass visible as
 * false.
 */
const ServiceAccountDialog = ({ visible, onClose }: ServiceAccountDialogProps) => (
  <ConfirmDialog visible={visible} title={PRODUCT_NAME} onClose={onClose}>
    <div className="flex flex-col items-center gap-12" {...testIdProps('contact.service-qr.modal')}>
      {/* A long press has to reach the system's own menu, which reads the code. */}
      <img
        className="size-200 rounded-12 border border-hair bg-white object-contain"
        src={assetUrl(APP_INFO_IMAGE_BASE, 'service-account-qr.png')}
        alt="微信服务号二维码"
        {...testIdProps('contact.service-qr.image')}
      />
      <span className="font-body text-13 text-ink-soft">长按识别关注</span>
    </div>
  </ConfirmDialog>
)

export default wrapPage(ContactPage)
