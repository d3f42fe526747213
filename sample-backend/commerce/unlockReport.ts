/*
 * Opens a locked report in exchange for one card and reports how that went. The checks run from
 * the trouble switch through ownership and earlier access to the card itself, and none of the
 * early returns changes anything. Success changes four things together: the card lot, the report,
 * the chat history and the list of usages.
 */
import type { ReportCardUnlockOutcome } from '@/api/commerce/parseReportCardUnlock.ts'
import { newClientId } from '@/shared/clientId.ts'
import type { Account } from '../core/Account.ts'
import { nowTime } from '../core/sampleTime.ts'
import { skillNameOf } from '../reports/reportAnswers.ts'
import type { ChatState } from '../runs/ChatState.ts'
import { takeCards } from './Wallet.ts'

/** Spends one card on a report. Asked again for the same report, nothing more is spent. */
export function unlockReport(
  { chat, reports, wallet, switches }: Account,
  artifactId: string,
  trouble = switches.value('unlock'),
): ReportCardUnlockOutcome {
  if (trouble === 'unlocking') return { outcome: 'unlocking' }
  if (trouble === 'unavailable') return { outcome: 'rejected', reason: 'inventory_unavailable' }
  const report = reports.find(one => one.artifactId === artifactId)
  if (!report) return { outcome: 'rejected', reason: 'not_owner' }

  const earlier = wallet.usages.find(one => one.artifactId === artifactId)
  // Stands before takeCards, which is why asking again costs nothing. A report that is open
  // without a usage entry answers with 'included'.
  if (report.access === 'unlocked')
    return { outcome: 'already_unlocked', ledgerId: earlier?.ledgerId ?? 'included' }
  const { reportType } = report
  // takeCards spends as it checks, so it has to be the last condition. With 'noCard' it isn't
  // called, and the wallet keeps its cards.
  if (trouble === 'noCard' || !takeCards(wallet, { reportType, quantity: 1 }))
    return { outcome: 'rejected', reason: 'no_card' }

  report.access = 'unlocked'
  unlockInHistory(chat, artifactId)
  const ledgerId = `use-${newClientId()}`
  wallet.usages.unshift({
    artifactId,
    reportType,
    skillName: skillNameOf(report),
    unlockedAt: nowTime(),
    ledgerId,
  })
  return { outcome: 'unlocked', ledgerId }
}

/** The chat keeps results as they were sent; the card of this one has to open from now on. */
function unlockInHistory({ conversations }: ChatState, artifactId: string) {
  for (const block of conversations.flatMap(({ messages }) => messages.flatMap(({ content }) => content))) {
    // The content is searched as text, so it must be written without spaces after the colons, as
    // JSON.stringify does by default. Only the first '"locked":true' in a block is turned.
    if (block.type === 'tool_result' && block.content.includes(`"artifactId":"${artifactId}"`)) {
      block.content = block.content.replace('"locked":true', '"locked":false')
    }
  }
}
