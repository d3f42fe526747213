/*
 * The page for the login password, which serves both setting and changing it. The password status
 * picks one of the two modes, and that single flag chooses the title, the hint and the fields of
 * `PasswordForm`.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { PASSWORD_PAGE_PATH } from '@/shared/pagePaths.ts'
import { usePasswordStatus } from '@/state/hooks/accountHooks.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { FormIntro } from '../profile/FormIntro.tsx'
import { PasswordForm } from './PasswordForm.tsx'
import { passwordPageTexts } from './passwordTexts.ts'

/**
 * When the status arrives or is refreshed, the page switches mode in place; the form stays mounted
 * and keeps its input.
 */
export function PasswordPage() {
  // While it is unknown, the server decides whether the old password was needed.
  const isModify = usePasswordStatus().data?.hasPassword === true
  // Taken from the same flag as the form below, so the heading can't promise one mode while the
  // form asks for the other.
  const { title, hint } = passwordPageTexts(isModify)

  return (
    <PageShell
      header={<SecondaryPageHeader title={title} onBack={backOrHome} />}
      bodyClassName="px-20 pt-16 pb-32"
    >
      <FormIntro>
        这是<span className="text-ink">登录密码</span>。<Phrases>{hint}</Phrases>
      </FormIntro>
      <PasswordForm isModify={isModify} />
    </PageShell>
  )
}

export default wrapPage(withLoginRequired(PasswordPage, PASSWORD_PAGE_PATH))
