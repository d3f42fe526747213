/*
 * Shows the QR code of the WeChat service account in a dialog, with a hint to press and hold it.
 * The dialog keeps no state: the owner passes visible, and has to change it when onClose is
 * called. The product name serves as the title.
 */
import { APP_INFO_IMAGE_BASE, assetUrl } from '@/platform/assetUrl.ts'
import { ConfirmDialog } from '@/ui/ConfirmDialog.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { PRODUCT_NAME } from './appInfoTexts.ts'

interface ServiceAccountDialogProps {
  visible: boolean
  onClose: () => void
}

export const ServiceAccountDialog = ({ visible, onClose }: ServiceAccountDialogProps) => (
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
