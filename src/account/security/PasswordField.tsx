/*
 * A password input with a button that shows or hides the text. The parent owns the value and
 * receives each change already cut to `maxLength`, while whether the text is shown stays in here.
 */
import { type ComponentProps, useState } from 'react'
import { truncateCodePoints } from '@/shared/graphemes.ts'
import { BasicIcon } from '@/ui/icons/BasicIcon.tsx'
import { LoginInput, LoginRow } from '../login/LoginRow.tsx'

interface PasswordFieldProps extends Pick<ComponentProps<'input'>, 'autoComplete' | 'placeholder'> {
  value: string
  maxLength: number
  onInput: (text: string) => void
}

/**
 * `maxLength` is taken out of the props so that it never reaches the input, where the browser
 * would count UTF-16 units. The cut counts code points: an emoji made of one code point counts as
 * 1, not 2.
 */
export function PasswordField({ maxLength, onInput, ...input }: PasswordFieldProps) {
  // Each field starts hidden and is switched separately from the others in a form.
  const [isShown, setShown] = useState(false)
  return (
    <LoginRow>
      <LoginInput
        {...input}
        type={isShown ? 'text' : 'password'}
        autoCapitalize="off"
        spellCheck={false}
        onText={text => onInput(truncateCodePoints(text, maxLength))}
      />
      <button
        type="button"
        aria-label={isShown ? '隐藏密码' : '显示密码'}
        className="tap-area relative mr-14 flex size-24 shrink-0 items-center justify-center"
        onClick={() => setShown(!isShown)}
      >
        <BasicIcon name={isShown ? 'eye' : 'eye-off'} size={18} color="ink-faint" />
      </button>
    </LoginRow>
  )
}
