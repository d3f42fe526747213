/*
 * Puts a question with two answers over the whole screen, on a dimming mask. The owner controls it
 * through `visible`, and a presence hook keeps it mounted while it fades out. The answers and the
 * Escape key merely call back, so the dialog stays open until the owner sets `visible` to false.
 */
import { classNames } from '@/ui/classNames.ts'
import { ModalPanel } from '@/ui/layers/ModalPanel.tsx'
import { usePresence } from '@/ui/layers/usePresence.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * One answer. Its `onClick` has to lead to `visible` becoming false as well, because the button
 * does nothing else.
 */
interface DialogAction {
  label: string
  onClick: () => void
  testId?: string
}

interface RitualDialogProps {
  visible: boolean
  title: string
  body: string
  primary: DialogAction
  /**
   * Required, like `primary`: the layout has no form with a single answer.
   */
  secondary: DialogAction
  /** What the Escape key does. */
  onEscape: () => void
  testId: string
}

/** A question on a ritual's screen. Only an answer closes it. */
export function RitualDialog({
  visible,
  title,
  body,
  primary,
  secondary,
  onEscape,
  testId,
}: RitualDialogProps) {
  // `visible` is what the owner wants, `shown` whether anything is still drawn. While `closing`,
  // the mask lets pointer events through, so a second tap can't answer again during the fade.
  const { shown, closing } = usePresence(visible)
  // Must stay below the hook, since hooks have to run on every render.
  if (!shown) return null
  return (
    <div
      className={classNames(
        'fixed inset-0 z-140 flex items-center justify-center bg-[rgba(20,16,12,.58)] px-24',
        closing ? 'pointer-events-none animate-mask-out' : 'animate-mask-in',
      )}
      {...testIdProps(testId)}
    >
      <ModalPanel
        visible={visible}
        title={title}
        onClose={onEscape}
        // Paper in daylight: the question stands out from the dark room.
        className="tv-theme-champagne max-w-272 rounded-20 bg-paper-card px-22 pt-26 pb-20"
      >
        <h2 className="font-brush text-21 text-ink">{title}</h2>
        <p className="mt-12 mb-22 text-balance font-body text-14 text-ink-soft leading-[1.75]">
          <Phrases>{body}</Phrases>
        </p>
        <div className="flex gap-10">
          <ActionButton {...primary} className="tv-button-primary flex-1" />
          <ActionButton {...secondary} className="border border-hair text-ink-soft" />
        </div>
      </ModalPanel>
    </div>
  )
}

/**
 * Shared by both answers, which differ in `className`. Without a `testId`, nothing is spread onto
 * the button.
 */
const ActionButton = ({ label, onClick, testId, className }: DialogAction & { className: string }) => (
  <button
    type="button"
    className={`h-44 min-w-0 cursor-pointer truncate rounded-btn px-18 font-body text-14 ${className}`}
    onClick={onClick}
    {...(testId && testIdProps(testId))}
  >
    {label}
  </button>
)
