/** The day where the user is; empty when the server didn't name one. */
export function formatDeletionDate(executeAt: string): string {
  const date = new Date(executeAt)
  return Number.isNaN(date.getTime()) ? '' : `${date.getMonth() + 1}月${date.getDate()}日`
}
