/*
 * Connects the region sheet to the login form and chooses the list by mode. The sheet answers with
 * a region code, which is turned back into a binding for the form.
 */
import { PRIORITY_PHONE_REGIONS } from '@/shared/signIn/phoneRules.ts'
import type { LoginForm } from './loginForm.ts'
import type { PhoneRegionBinding } from './phoneRegionState.ts'
import { RegionPickerSheet } from './RegionPickerSheet.tsx'
import { allRegionBindings } from './regionRows.ts'

interface LoginRegionPickerProps {
  form: LoginForm
  visible: boolean
  onClose: () => void
  onSelect: (binding: PhoneRegionBinding) => void
}

/** Codes go to the regions that the server serves, passwords work everywhere. */
export function LoginRegionPicker({ form, visible, onClose, onSelect }: LoginRegionPickerProps) {
  const { status, region, bindings, popular } = form.region
  // A password login is offered the full list, so it does not wait for the server's regions. In
  // code mode the sheet is disabled until the status is 'available'.
  const isPassword = form.mode === 'password'
  const offered = isPassword ? allRegionBindings : bindings

  return (
    <RegionPickerSheet
      visible={visible}
      onClose={onClose}
      selected={region}
      bindings={offered}
      popularRegions={isPassword ? PRIORITY_PHONE_REGIONS : popular}
      disabled={!isPassword && status !== 'available'}
      onSelect={code => {
        // Searches the same list the sheet was given; a code not found in it changes nothing.
        const binding = offered.find(({ regionCode }) => regionCode === code)
        if (binding) onSelect(binding)
      }}
    />
  )
}
