/*
 * Asks whether to leave a ritual, in words that fit its skill. It keeps no state: the caller shows
 * it and acts on the answer.
 */
import type { RitualSkill } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { RitualDialog } from '../kit/RitualDialog.tsx'

interface RitualExitConfirmProps {
  visible: boolean
  skillId: RitualSkill
  onStay: () => void
  onExit: () => void
}

/**
 * Staying is the primary button and also the answer to Escape, so a dialog dismissed by that key
 * doesn't cost the user the ritual. The test ids are the same for each skill.
 */
export function RitualExitConfirm({ visible, skillId, onStay, onExit }: RitualExitConfirmProps) {
  const { title, body, stayLabel, exitLabel } = EXIT_COPIES[skillId]
  return (
    <RitualDialog
      visible={visible}
      title={title}
      body={body}
      primary={{ label: stayLabel, onClick: onStay, testId: 'chat.liuyao.exit-stay' }}
      secondary={{ label: exitLabel, onClick: onExit, testId: 'chat.liuyao.exit-go' }}
      onEscape={onStay}
      testId="chat.liuyao.exit-confirm"
    />
  )
}

interface RitualExitCopy {
  title: string
  body: string
  stayLabel: string
  exitLabel: string
}

/**
 * Shared by three skills, so an edit here changes the dialog of each.
 */
const CHART_EXIT_COPY: RitualExitCopy = {
  title: '退出排盘？',
  body: '排盘需心定。退出后这张盘作废，想看时须从头排起。',
  stayLabel: '继续此盘',
  exitLabel: '退出',
}

/**
 * The Record type demands an entry for each RitualSkill. A new skill fails the type check until it
 * has its copy, which is why the lookup above needs no fallback.
 */
const EXIT_COPIES: Readonly<Record<RitualSkill, RitualExitCopy>> = {
  'skill.bazi': CHART_EXIT_COPY,
  'skill.ceming': CHART_EXIT_COPY,
  'skill.hepan': CHART_EXIT_COPY,
  'skill.liuyao': {
    title: '退出这一卦？',
    body: '问卦讲究一事一占，心要诚、念要专。退出后这一卦作废，想问时须从头起卦。',
    stayLabel: '继续此卦',
    exitLabel: '退出',
  },
  'skill.zeshi': {
    title: '退出择时？',
    body: '退出后这次择时先搁下，想择时再来。',
    stayLabel: '继续择时',
    exitLabel: '退出',
  },
  'skill.guanxiang': {
    title: '退出观相？',
    body: '观相看的是当下气色。退出后这次采集先搁下，已采的照片不保留，想看时须从头再来。',
    stayLabel: '继续观相',
    exitLabel: '退出',
  },
}
