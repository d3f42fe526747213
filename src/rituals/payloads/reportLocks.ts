/** Which of a person's reports are locked, by artifact id. */
export type ReportLockMap = ReadonlyMap<string, boolean>

export function reportLockMap(
  reports: readonly { artifactId?: string; locked?: boolean }[] = [],
): ReportLockMap {
  return new Map(
    reports.flatMap(({ artifactId, locked }) => (artifactId ? [[artifactId, locked === true] as const] : [])),
  )
}

/** Nothing for a report that the list doesn't hold, or before it has loaded. */
export function reportLockFor(locks: ReportLockMap | undefined, artifactId: string): boolean | undefined {
  return locks?.get(artifactId)
}

export function existingReportAction(locked: boolean | undefined): 'unlock' | 'reuse' {
  return locked ? 'unlock' : 'reuse'
}

export function reportLockIcon(locked: boolean | undefined): 'lock-closed' | 'check' | undefined {
  if (locked === undefined) return undefined
  return locked ? 'lock-closed' : 'check'
}
