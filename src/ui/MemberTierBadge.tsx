/*
 * Draws the small pill that names a member's tier. Label, colours and vertical shift are looked up
 * by tier, while the measures are the same for all; every length goes through `designPx` on its
 * way into the style.
 */
import type { MemberTier } from '@/shared/memberTier.ts'
import { designPx } from './tokens/designPx.ts'

/**
 * Typed as a full record, so a tier added to `MemberTier` doesn't compile until it has a label
 * here. The same holds for the styles below.
 */
export const MEMBER_TIER_LABELS: Record<MemberTier, string> = {
  free: 'free',
  basic: 'basic',
  plus: 'plus',
  pro: 'pro',
}

/** `textShift` lifts the lower-case labels to the optical middle of the pill. */
export const MEMBER_TIER_STYLES: Record<MemberTier, { border: string; ink: string; textShift: number }> = {
  free: { border: 'var(--hair)', ink: 'var(--ink-ghost)', textShift: -1 },
  basic: { border: 'var(--hair)', ink: 'var(--ink-faint)', textShift: -1 },
  plus: { border: 'var(--cinnabar-mist)', ink: 'var(--cinnabar)', textShift: -1 },
  pro: { border: 'var(--member-gold)', ink: 'var(--member-gold-ink)', textShift: -2 },
}

/**
 * In design pixels, as plain numbers; `designPx` converts them only when the badge is drawn.
 */
export const MEMBER_TIER_BADGE_METRICS = {
  marginLeft: 6,
  height: 18,
  paddingX: 7,
  radius: 16,
  fontSize: 10,
} as const

const { marginLeft, height, paddingX, radius, fontSize } = MEMBER_TIER_BADGE_METRICS

export function MemberTierBadge({ tier }: { tier: MemberTier }) {
  // `textShift` becomes the label's top margin, so a negative number moves it up: `pro` by 2, the
  // others by 1.
  const { border, ink, textShift } = MEMBER_TIER_STYLES[tier]
  return (
    <span
      className="inline-flex flex-none items-center whitespace-nowrap leading-none tracking-[0.04em]"
      style={{
        marginLeft: designPx(marginLeft),
        height: designPx(height),
        padding: `0 ${designPx(paddingX)}`,
        border: `${designPx(1)} solid ${border}`,
        borderRadius: designPx(radius),
        fontSize: designPx(fontSize),
      }}
    >
      <span className="block font-ui" style={{ color: ink, marginTop: designPx(textShift) }}>
        {MEMBER_TIER_LABELS[tier]}
      </span>
    </span>
  )
}
