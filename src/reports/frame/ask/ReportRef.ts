import type { SkillId } from '@/shared/reports/reportTypes.ts'

/** What a quote and a question name a report by. */
export interface ReportRef {
  skillId: SkillId
  artifactId: string
  name: string
}
