import { GoodsStoreQr } from '@/home/goods/GoodsStoreQr.tsx'
import { InviteQrImage } from '@/home/invite/InviteQrImage.tsx'
import { Example } from '../Example.tsx'

/** Codes to be scanned from the screen. */
export const QrCodes = () => (
  <div className="flex flex-col gap-28">
    <Example label="an invitation">
      <div className="size-180">
        <InviteQrImage value="https://tavik.example/login?inviteCode=QIYAN8" />
      </div>
    </Example>
    <Example label="a product in the store outside, short and long">
      <div className="flex flex-wrap gap-20">
        <GoodsStoreQr value="https://store.example/fu" />
        <GoodsStoreQr value={`https://store.example/fu?${'好物'.repeat(60)}`} />
      </div>
    </Example>
  </div>
)
