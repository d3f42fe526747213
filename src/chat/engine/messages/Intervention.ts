export interface SafetyReferral {
  type: string
  label: string
  contact: string
  jurisdiction?: string
}

/** The safety layer has taken a reply over. */
export interface Intervention {
  /** The mode the server names: crisis, refuse, withhold or another. */
  kind: string
  message: string
  crisisLevel?: string
  category?: string
  referrals: readonly SafetyReferral[]
}
