import { settings } from '@config/settings.ts'
import { linkOpener } from '@/platform/linkOpener.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

const { registrationRecord, registrationUrl } = settings

/** The number under which the site is registered; a tap shows it at the authority. */
export const RegistrationRecord = ({ testId, className }: { testId: string; className?: string }) =>
  registrationRecord && (
    <button
      type="button"
      {...testIdProps(testId)}
      disabled={!registrationUrl}
      className={classNames('tap-area relative px-12 py-8 font-ui text-12 text-ink-ghost', className)}
      onClick={() => linkOpener.open(registrationUrl)}
    >
      {registrationRecord}
    </button>
  )
