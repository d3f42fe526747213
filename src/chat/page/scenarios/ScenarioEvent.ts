/** What is counted of the capsules above the composer. */
export type ScenarioEvent =
  | { type: 'impression'; scenarioId: string; groupIndex: number; position: number; orderVersion: string }
  | { type: 'swap'; groupIndex: number }
  | { type: 'pick' | 'send' | 'confirm_cancel'; scenarioId: string }
  | { type: 'subject_select'; scenarioId: string; subjectKind: 'self' | 'contact' | 'new' }
