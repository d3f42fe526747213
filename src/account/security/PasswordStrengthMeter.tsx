/*
 * Shows how strong a password is as three bars and a word, looked up in `STRENGTH_METER` by the
 * result of the shared rule.
 */
import { passwordStrength } from '@/shared/signIn/passwordRules.ts'
import { STRENGTH_METER } from './passwordTexts.ts'

export function PasswordStrengthMeter({ password }: { password: string }) {
  // A `weak` password has a count of 1, so only the first bar is coloured; `strong` has 3 and
  // colours the whole row.
  const { label, bars, color } = STRENGTH_METER[passwordStrength(password)]
  return (
    <div className="flex items-center gap-6 px-4">
      {[1, 2, 3].map(bar => (
        <span
          key={bar}
          className={`h-4 flex-1 rounded-full transition-colors ${bar <= bars ? color : 'bg-hair'}`}
        />
      ))}
      <span className="ml-6 font-ui text-12 text-ink-faint">强度 · {label}</span>
    </div>
  )
}
