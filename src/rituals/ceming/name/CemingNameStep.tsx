/*
 * Joins the name form to its saving: what the form submits goes to useNameSaving, and the button
 * stays disabled while that is busy or the ritual is advancing.
 */
import type { RitualProps } from '../../overlay/RitualProps.ts'
import type { CemingNameRequest } from '../cemingView.ts'
import { CemingNameForm } from './CemingNameForm.tsx'
import { useNameSaving } from './useNameSaving.tsx'

interface CemingNameStepProps {
  ritual: RitualProps
  request: CemingNameRequest
}

export function CemingNameStep({ ritual, request }: CemingNameStepProps) {
  const { submit, isSaving, dialogs } = useNameSaving(ritual, request)
  return (
    <>
      <CemingNameForm request={request} pending={isSaving || ritual.isAdvancing} onSubmit={submit} />
      {dialogs}
    </>
  )
}
