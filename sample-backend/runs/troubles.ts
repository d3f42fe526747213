/*
 * Plays the cases in which a message gets no ordinary answer: an intervention, an error or a
 * rejection. Apart from the rejection, each script opens the run, pauses briefly and emits one
 * last event. None of them emits run_done or commits; startRun ends the run once the script has
 * returned.
 */
import type { Script, Turn } from './Turn.ts'

const HOTLINES = [
  { type: 'hotline', label: '全国统一心理援助热线', contact: '12356' },
  { type: 'human', label: '联系人工客服', contact: 'support@tavik.example' },
]

function begin({ run, mid }: Turn) {
  run.open()
  run.emit('message.meta', { mid })
  run.emit('run_start')
}

const intervention =
  (details: Record<string, unknown>): Script =>
  async turn => {
    begin(turn)
    await turn.run.pause(400)
    // The details are spread last, so the referrals of crisis and withhold replace the empty list,
    // which refuse keeps.
    turn.run.emit('message.intervention', { intervention: { referrals: [], ...details } })
  }

export const CRISIS = {
  mode: 'crisis',
  crisisLevel: 'critical',
  message: '听到你这样说，我很担心你。你不必一个人撑着，现在就有人愿意听你说话。',
  referrals: HOTLINES,
}
export const crisis = intervention(CRISIS)
export const refuse = intervention({
  mode: 'refuse',
  category: 'medical',
  message: '身上的病要听大夫的，我不替你断。看完大夫，心里还有话，再来找我。',
})
export const withhold = intervention({
  mode: 'withhold',
  crisisLevel: 'elevated',
  message: '这件事先放一放，我们换个角度聊。',
  referrals: HOTLINES.slice(0, 1),
})

export const failure: Script = async turn => {
  begin(turn)
  await turn.run.pause(400)
  turn.run.emit('message.error', { message: '老师这会儿走神了，请稍后再问一次', code: 'CHAT_RUN_FAILED' })
}

/**
 * Skips begin, so the client gets no message.meta or run_start before the rejection.
 */
export const rejection: Script = ({ run }) =>
  run.emit('message.rejected', { message: '当前会话排队消息过多，请稍候再发。' })

/** Not enough credits, by the membership that the person has. */
export const quotaExceeded =
  (tier: string): Script =>
  async turn => {
    // The tier is the value of the quota switch, handed over by scriptFor.
    begin(turn)
    await turn.run.pause(300)
    turn.run.emit('message.error', {
      message: '积分不足，这一问先记着',
      code: 'BILLING_QUOTA_EXCEEDED',
      vars: {
        precheckWouldBlock: 'true',
        precheckIdentityTier: tier,
        precheckEstimatedCredits: '1200',
        precheckAvailableCredits: '300',
      },
    })
  }
