/*
 * Lists the candidates as chips, which hand themselves whole to `onPick`, and ends with a row for
 * somebody who isn't among them. What a tap leads to is up to the parent.
 */
import { ChatBubble } from '@/ui/ChatBubble.tsx'
import { ListRow } from '@/ui/ListRow.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { ChoiceChip } from '../../cards/ChoiceChip.tsx'
import type { SubjectCandidate } from '../../cards/parseSubjectLookup.ts'

interface SubjectDisambiguationProps {
  /**
   * Their ids serve as keys and must differ. An empty list still shows the prompt and the last
   * row.
   */
  candidates: readonly SubjectCandidate[]
  onPick: (candidate: SubjectCandidate) => void
  onAddNew: () => void
}

/** The user named somebody whom several could be. */
export const SubjectDisambiguation = ({ candidates, onPick, onAddNew }: SubjectDisambiguationProps) => (
  <PaperCard className="flex flex-col gap-8 font-chat [&_.tv-setting-cell]:bg-transparent">
    <ChatBubble kind="sys">找到多个可能的命主，选一个？</ChatBubble>
    {candidates.map(candidate => (
      <ChoiceChip key={candidate.id} label={candidate.label} onClick={() => onPick(candidate)} />
    ))}
    <ListRow label="＋新增亲友" emphasis="cinnabar" onClick={onAddNew} lastInGroup />
  </PaperCard>
)
