/*
 * Draws the account security page: a row for the password, one for restoring purchases in some iOS
 * shells, and one that starts closing the account. The state of the closing lives in
 * `useAccountDeletion`, called once here; the last row opens its warning and `DeletionDialogs`
 * draws its later steps from the same object. If the server reports an earlier attempt as blocked,
 * the reason stands below the rows.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { isIosShell, shellEnvironment } from '@/platform/wechat/shellEnvironment.ts'
import { PASSWORD_PAGE_PATH, SECURITY_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useAccountDeletionStatus, usePasswordStatus } from '@/state/hooks/accountHooks.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { ListRow } from '@/ui/ListRow.tsx'
import { DeletionDialogs } from './DeletionDialogs.tsx'
import { firstBlockerOf } from './firstBlockerOf.ts'
import { useAccountDeletion } from './useAccountDeletion.ts'

export function AccountSecurityPage() {
  const passwordStatus = usePasswordStatus().data
  const lastDeletion = useAccountDeletionStatus().data
  const deletion = useAccountDeletion()
  const shell = shellEnvironment()
  // Null while the status is loading, for any status other than `blocked`, and when the answer
  // carries no readable message. The line below the rows is left out in each of these cases.
  const blocker = lastDeletion?.status === 'blocked' ? firstBlockerOf(lastDeletion) : null

  // Until the password status has arrived the first row shows no value, rather than claiming that
  // no password is set.
  return (
    <PageShell
      header={<SecondaryPageHeader title="账号与安全" onBack={backOrHome} />}
      bodyClassName="px-20 pt-14 pb-32"
      overlay={<DeletionDialogs deletion={deletion} />}
    >
      <ListRow
        label="登录密码"
        value={passwordStatus && (passwordStatus.hasPassword ? '已设置' : '未设置')}
        onClick={() => routeNavigator.push(PASSWORD_PAGE_PATH)}
      />
      {isIosShell(shell) && shell.shellIapAvailable && <ListRow label="恢复购买" onClick={tellRestored} />}
      <ListRow label="注销账号" lastInGroup onClick={deletion.openWarning} />
      {blocker && <p className="mt-12 px-2 font-ui text-12 text-ink-soft">上次注销未完成：{blocker}</p>}
    </PageShell>
  )
}

/**
 * `restorePurchases` is a constant defined further down. That works because it is read on a click,
 * long after the module has loaded.
 */
async function tellRestored() {
  const isRestored = (await restorePurchases()) === 'ok'
  notifier.toast(isRestored ? '已恢复购买记录' : '恢复未完成,请稍后重试')
}

/** Only an app from Apple's store has purchases to bring back, and this build isn't one. */
export const restorePurchases = async (): Promise<'ok' | 'fail'> => 'fail'

/**
 * The login requirement goes around the page first and the page wrapper around both. The named
 * export above is the bare page without either.
 */
export default wrapPage(withLoginRequired(AccountSecurityPage, SECURITY_PAGE_PATH))
