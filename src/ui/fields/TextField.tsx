import { type RefObject, useEffect } from 'react'
import { classNames } from '../classNames.ts'
import { inputClass, textareaClass } from '../classRecipes.ts'
import { testIdProps } from '../testIdProps.ts'
import { useFieldText } from './useFieldText.ts'

/** For platforms that report their keyboard or let a page steer it. The web view does neither. */
interface KeyboardOptions {
  onKeyboardHeightChange?: (height: number) => void
  adjustPosition?: boolean
  holdKeyboard?: boolean
  confirmHold?: boolean
  showConfirmBar?: boolean
}

interface CommonProps extends KeyboardOptions {
  value: string
  onInput?: (text: string) => void
  /** The Enter key; in a multi-line field Shift and Enter make a new line. */
  onConfirm?: () => void
  onFocus?: () => void
  onBlur?: () => void
  placeholder?: string
  /** Style the placeholder as `.name::placeholder`. */
  placeholderClass?: string
  disabled?: boolean
  /** Which keyboard the phone shows. */
  inputMode?: 'numeric'
  autoFocus?: boolean
  /** In code points. */
  maxLength?: number
  /** Room to keep below the field when the browser scrolls it into sight, in px. */
  cursorSpacing?: number
  className?: string
  testId?: string
}

interface SingleLineProps extends CommonProps {
  multiline?: false
  emphasis?: boolean
  focused?: boolean
  confirmType?: 'send' | 'search' | 'next' | 'go' | 'done'
}

interface MultiLineProps extends CommonProps {
  multiline: true
  /** Focuses the field whenever it turns true; wins over `autoFocus`. */
  focusRequest?: boolean
  /** The field grows with its text up to this height, in px. */
  maxHeight?: number
  /** Takes the height of its container instead. */
  fillHeight?: boolean
  confirmType?: 'send'
}

export type TextFieldProps = SingleLineProps | MultiLineProps

export const TextField = (props: TextFieldProps) =>
  props.multiline ? <MultiLineField {...props} /> : <SingleLineField {...props} />

function SingleLineField(props: SingleLineProps) {
  const { emphasis, focused, confirmType, className } = props
  const text = useFieldText<HTMLInputElement>(props)
  useFocusRequest(text.ref, props.autoFocus, props.disabled)
  return (
    <input
      {...text}
      {...elementProps(props)}
      type="text"
      enterKeyHint={confirmType}
      className={classNames(inputClass({ emphasis, focused, className }), props.placeholderClass)}
    />
  )
}

/** More than a field of this height can show, even of the narrowest letters: measuring the rest is wasted. */
const LETTERS_PER_PX = 10

function MultiLineField(props: MultiLineProps) {
  const { value, maxHeight, fillHeight, className } = props
  const text = useFieldText<HTMLTextAreaElement>(props)
  useFocusRequest(text.ref, props.focusRequest ?? props.autoFocus, props.disabled)

  const lookClass = classNames(textareaClass({ className }), '[grid-area:1/1]')
  const style = fillHeight ? undefined : { maxHeight }
  return (
    <div className={classNames('grid w-full min-w-0', fillHeight && 'h-full')}>
      <textarea
        {...text}
        {...elementProps(props)}
        rows={1}
        enterKeyHint="send"
        className={classNames(lookClass, 'resize-none', props.placeholderClass)}
        style={{ ...style, scrollMarginBottom: props.cursorSpacing }}
      />
      {!fillHeight && (
        // The same text in the same cell, unseen: it gives the field its height.
        <div
          aria-hidden
          className={classNames(lookClass, 'invisible overflow-hidden whitespace-pre-wrap break-words')}
          style={style}
        >
          {`${value.slice(0, maxHeight && maxHeight * LETTERS_PER_PX)}\u200b`}
        </div>
      )}
    </div>
  )
}

const elementProps = ({
  placeholder,
  disabled,
  inputMode,
  onFocus,
  onBlur,
  cursorSpacing,
  testId,
}: CommonProps) => ({
  placeholder,
  disabled,
  inputMode,
  onFocus,
  onBlur,
  style: { scrollMarginBottom: cursorSpacing },
  ...(testId && testIdProps(testId)),
})

function useFocusRequest(field: RefObject<HTMLElement | null>, isRequested = false, isDisabled = false) {
  useEffect(() => {
    // Scrolling towards a field in a sheet that is still rising would move the page.
    if (isRequested && !isDisabled) field.current?.focus({ preventScroll: true })
  }, [field, isRequested, isDisabled])
}
