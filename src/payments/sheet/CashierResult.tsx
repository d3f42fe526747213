/*
 * Lays out the end of a payment: a coloured round icon, a title, a note, an optional longer
 * description, and below them a column of buttons. It is purely presentational: the caller picks
 * colours, texts and actions for each outcome, and a press calls the action's own handler
 * directly.
 */
import { Button } from '@/ui/Button.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * The label does three jobs: button text, React key and end of the test id. So labels must differ
 * within one list, and rewording one also changes the id that tests look for.
 */
export interface CashierAction {
  label: string
  primary?: boolean
  onPress(): void
}

interface CashierResultProps {
  iconBackground: string
  glyph: string
  iconTestId: string
  title: string
  note: string
  /**
   * Line breaks in this text are kept on screen.
   */
  desc?: string
  actions: readonly CashierAction[]
}

/** How a payment ended, and what the user can do now. */
export const CashierResult = ({
  iconBackground,
  glyph,
  iconTestId,
  title,
  note,
  desc,
  actions,
}: CashierResultProps) => (
  <>
    <div className="flex flex-1 flex-col items-center pt-12 pb-24 text-center">
      <span
        className="tv-cashier-pop flex size-54 items-center justify-center rounded-full font-ui text-26 text-white"
        style={{ background: iconBackground }}
        {...testIdProps(iconTestId)}
      >
        {glyph}
      </span>
      <h3 className="mt-16 font-body font-medium text-18 text-ink">{title}</h3>
      <p className="mt-6 font-body text-14 text-ink">{note}</p>
      {desc && (
        <p className="mt-10 max-w-270 whitespace-pre-line text-pretty font-body text-13 text-ink-soft leading-relaxed">
          {desc}
        </p>
      )}
    </div>
    <div className="flex flex-col gap-10">
      {actions.map(({ label, primary, onPress }) => (
        <Button
          key={label}
          variant={primary ? 'primary' : 'secondary'}
          size="tall"
          className="w-full"
          onClick={onPress}
          data-testid={`payment-sheet.action.${label}`}
        >
          {label}
        </Button>
      ))}
    </div>
  </>
)
