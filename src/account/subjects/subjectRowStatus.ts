import type { Subject } from '@/shared/Subject.ts'

interface SubjectRowStatus {
  label: string
  /** What the row opens. */
  target: 'reports' | 'edit'
}

/** What the row of a person tells about them: how many reports they have, else whether they are on record. */
export function subjectRowStatus(subject: Subject | null | undefined): SubjectRowStatus {
  const reportCount = subject?.reportCount ?? 0
  if (reportCount >= 1) return { label: `报告 · ${reportCount}`, target: 'reports' }
  return { label: subject ? '已填' : '未填', target: 'edit' }
}
