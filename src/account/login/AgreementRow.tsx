/*
 * Shows the consent line under the login fields, with the state held by the caller.
 */
import { AgreeCheckbox } from '@/account/legal/AgreeCheckbox.tsx'
import { LegalDocLink } from '@/account/legal/LegalDocLink.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface AgreementRowProps {
  agreed: boolean
  isShaking: boolean
  onToggle: () => void
}

/**
 * The whole line is a label, so a tap on its words toggles the native input. That input is hidden
 * from sight but stays there for keyboards and screen readers, while `AgreeCheckbox` draws the
 * mark.
 */
export const AgreementRow = ({ agreed, isShaking, onToggle }: AgreementRowProps) => (
  <label
    {...testIdProps('login.agree-row')}
    className="flex items-center justify-center gap-8 py-6 font-ui text-12 text-ink-soft"
  >
    <input type="checkbox" className="sr-only" checked={agreed} onChange={onToggle} />
    <AgreeCheckbox checked={agreed} size={16} shaking={isShaking} />
    <span>
      我已阅读并同意
      <LegalDocLink doc="user" tone="link" />与<LegalDocLink doc="privacy" tone="link" />
    </span>
  </label>
)
