import { isNonBlankString } from '@/shared/values.ts'
import type { Intervention, SafetyReferral } from './Intervention.ts'

export const DEFAULT_INTERVENTION_MESSAGE = '这条回复已按安全策略处理。'

export interface PresentedIntervention {
  variant: 'crisis-critical' | 'crisis-elevated' | 'refuse' | 'withhold' | 'generic'
  tone: 'empathetic' | 'neutral'
  emphasis: 'high' | 'normal'
  message: string
  referrals: readonly SafetyReferral[]
}

export function presentIntervention(intervention: Intervention): PresentedIntervention {
  const { kind, crisisLevel, referrals } = intervention
  const message = isNonBlankString(intervention.message) ? intervention.message : DEFAULT_INTERVENTION_MESSAGE
  if (kind !== 'crisis') {
    const variant = kind === 'refuse' || kind === 'withhold' ? kind : 'generic'
    return { variant, tone: 'neutral', emphasis: 'normal', message, referrals: [] }
  }
  // A crisis without a level counts as critical: better too much help than too little.
  const isElevated = crisisLevel === 'elevated'
  return {
    variant: isElevated ? 'crisis-elevated' : 'crisis-critical',
    tone: 'empathetic',
    emphasis: isElevated ? 'normal' : 'high',
    message,
    referrals: referrals.filter(isValidReferral),
  }
}

/** Help that can be reached: a contact that isn't signed off yet must never be shown. */
export function isValidReferral({ type, label, contact }: SafetyReferral): boolean {
  if (!label || !contact || contact.includes('__PENDING_SIGNOFF__')) return false
  return type === 'human' || (type === 'hotline' && /[0-9]/.test(contact))
}

export interface RecoveryAction {
  ctaText: string
  sendText: string
}

/** What the user can send to go on, offered as a button. */
export function interventionRecoveryAction({
  variant,
}: Pick<PresentedIntervention, 'variant'>): RecoveryAction | null {
  if (variant === 'withhold') return { ctaText: '换个说法表述', sendText: '换个说法表述' }
  if (variant === 'refuse') return { ctaText: '我们聊点别的吧', sendText: '我们聊点别的吧' }
  return null
}
