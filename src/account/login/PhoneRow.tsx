/*
 * Draws the phone field with the calling code as a button in front of it. The button only reports
 * the tap; whether a picker opens is for the page to decide.
 */
import { BasicIcon } from '@/ui/icons/BasicIcon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { LoginInput, LoginRow } from './LoginRow.tsx'

interface PhoneRowProps {
  callingCode: string
  phone: string
  onPhone: (text: string) => void
  onRegionClick: () => void
}

/**
 * 'tel-national' asks the browser to fill in the number without its country code, which already
 * stands beside the field.
 */
export const PhoneRow = ({ callingCode, phone, onPhone, onRegionClick }: PhoneRowProps) => (
  <LoginRow>
    <button
      type="button"
      {...testIdProps('login.region-picker-trigger')}
      className="flex h-full shrink-0 items-center gap-4 pr-12 pl-16 font-ui text-16 text-ink tabular-nums"
      aria-label={`国家或地区 ${callingCode}`}
      onClick={onRegionClick}
    >
      {callingCode}
      <BasicIcon name="chevron-down" size={14} color="ink-faint" />
    </button>
    <span className="h-20 w-[1px] shrink-0 bg-hair" />
    <LoginInput
      type="tel"
      inputMode="numeric"
      autoComplete="tel-national"
      placeholder="请输入手机号"
      value={phone}
      onText={onPhone}
    />
  </LoginRow>
)
