/*
 * Offers the user's invite code as a QR image, as text to copy, as a link to share and as a
 * picture to save. Everything hangs on the code from `useOwnInviteCode`: the link is derived from
 * it, and the image, the copying and the sharing work from that link. While there is no code, the
 * page keeps its layout, shows a dash in place of the code and offers a button to load it again.
 * The rewards text above has its own query and doesn't hold up the rest.
 */
import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { copyAndTell } from '@/platform/copyAndTell.ts'
import { inviteLink } from '@/platform/inviteLink.ts'
import { shareLink } from '@/platform/shareLink.ts'
import { formatCreditAmount } from '@/shared/money.ts'
import { useInviteCode } from '@/state/inviteStore.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { loadInviteCode } from '@/state/syncInviteCode.ts'
import { Button } from '@/ui/Button.tsx'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { InviteForwardLink } from './InviteForwardLink.tsx'
import { InviteQrImage } from './InviteQrImage.tsx'
import { saveInviteQr } from './saveInviteQr.ts'

/**
 * Also used by `InvitePage` for its share message, so both ways of sharing carry the same title.
 */
export const INVITE_SHARE_TITLE = '邀请你加入塔维'

/** The user's code, to be scanned, copied, sent or saved. */
export function InviteEntryView() {
  const { code, isLoading, load } = useOwnInviteCode()
  // Empty as long as there is no code. The QR box then stays blank at its full size, and copying
  // and sharing do nothing.
  const link = code ? inviteLink(code) : ''
  // Separate from the guard on loading the code, so that saving a picture and fetching a code
  // don't block each other.
  const saving = useOneAtATime()

  const copy = (text: string, done: string) => {
    // An empty text is passed over silently; otherwise a tap before the code has come would copy
    // nothing and still report success.
    if (text) void copyAndTell(text, done)
  }
  async function share() {
    // When `shareLink` gives a falsy result the link is copied instead, so the tap still leads to
    // something that can be sent on.
    if (link && !(await shareLink({ title: INVITE_SHARE_TITLE, url: link }))) copy(link, '链接已复制')
  }

  return (
    <>
      <InviteRewards />
      <InviteForwardLink screen="earnings" />
      <div
        className="mt-24 self-center rounded-16 border border-hair-soft bg-paper-bright p-16 shadow-card"
        {...testIdProps('chat.invite.qr')}
      >
        <div className="size-180">{link && <InviteQrImage value={link} />}</div>
      </div>
      <button
        type="button"
        className="tap-area relative mt-20 flex items-center gap-8 self-center font-ui text-22 text-ink leading-[1.4]"
        onClick={() => copy(code, '邀请码已复制')}
        {...testIdProps('chat.invite.copy-code')}
      >
        <span className="mr-[-0.2em] tracking-[0.2em]">{code || '——'}</span>
        <Icon name="copy" color="ink-faint" size={16} />
      </button>
      <button
        type="button"
        className="tap-area relative mt-14 self-center font-body text-13 text-ochre-d leading-[1.6]"
        onClick={() => copy(link, '链接已复制')}
        {...testIdProps('chat.invite.copy-link')}
      >
        复制链接
      </button>
      {!code && (
        <button
          type="button"
          disabled={isLoading}
          className="tap-area relative mt-14 self-center font-body text-12 text-ink-faint leading-[1.6]"
          onClick={load}
        >
          邀请码加载中,稍候重试
        </button>
      )}
      <div className="min-h-50 flex-1" />
      <Button
        variant="primary"
        size="tall"
        className="w-full"
        onClick={() => void share()}
        {...testIdProps('chat.invite.share')}
      >
        邀请好友
      </Button>
      <button
        type="button"
        disabled={saving.isRunning}
        className="tap-area relative mt-18 self-center font-body text-13 text-ink-soft leading-[1.6]"
        onClick={() => void saving.run(() => saveInviteQr(link))}
        {...testIdProps('chat.invite.save-album')}
      >
        {saving.isRunning ? '保存中…' : '保存二维码到相册'}
      </button>
    </>
  )
}

/** What both sides get. The first line comes with the server's answer and finds its room. */
function InviteRewards() {
  const { data: config } = useQuery({
    queryKey: queryKeys.channelConfig(),
    // The credit line is an extra: if this request fails, `config` stays undefined and the line is
    // left out.
    queryFn: () => quietApiClient.getChannelPublicConfig(),
  })
  const credits = formatCreditAmount(config?.signupGrantCredits?.withReferrer)
  // The minimum height of 48 is two lines of 24, filled from the bottom, so the fixed line keeps
  // its place when the credit line appears above it.
  return (
    <div className="mb-10 flex min-h-48 flex-col justify-end text-center font-body text-14 text-ink-soft leading-[calc(24*var(--spacing))]">
      {credits && <p className="animate-mask-in">被邀请人立得 {credits} 积分</p>}
      <p>邀请人享 365 天 5% 返利</p>
    </div>
  )
}

/**
 * Reads the code from the store and fetches it when it is missing. What `loadInviteCode` returns
 * is dropped here; the view sees a code when `useInviteCode` delivers one.
 */
function useOwnInviteCode() {
  const code = useInviteCode() ?? ''
  const { isRunning, run } = useOneAtATime()
  // Says nothing of a failure: the page shows that there is no code, and offers another try.
  const load = () => void run(async () => void (await loadInviteCode().catch(() => null)))
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each time that there is none
  useEffect(() => {
    // Runs on mount and whenever the code changes. A failed load leaves the code at '' and so
    // doesn't start the effect again, which prevents an endless loop of requests; the next try
    // comes from the button. A code that is cleared later is fetched anew.
    if (!code) load()
  }, [code])
  return { code, isLoading: isRunning, load }
}
