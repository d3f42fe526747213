/** The date is that of the place where the user is. */
export function deletionAcceptedText(executeAt: string): string {
  const date = new Date(executeAt)
  if (Number.isNaN(date.getTime())) return '已受理，期间重新登录即可撤销'
  return `已受理，${date.getMonth() + 1}月${date.getDate()}日生效，期间重新登录即可撤销`
}
