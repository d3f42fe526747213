import type { ReactNode } from 'react'
import { notifier } from '@/platform/notifier.ts'
import { MingguaScreen } from '@/rituals/liuyao/ceremony/MingguaScreen.tsx'
import { ASSEMBLING, RitualPhaseScreen } from '@/rituals/liuyao/ceremony/RitualPhaseScreen.tsx'
import { CoinCastScreen } from '@/rituals/liuyao/coins/CoinCastScreen.tsx'
import { DiceThrowScreen } from '@/rituals/liuyao/dice/DiceThrowScreen.tsx'
import { LiuyaoQuestionScreen } from '@/rituals/liuyao/question/LiuyaoQuestionScreen.tsx'
import { LiuyaoTabooScreen } from '@/rituals/liuyao/question/LiuyaoTabooScreen.tsx'
import '@/rituals/overlay/ritualRoom.css'
import { Example } from '../Example.tsx'
import { Screen } from '../Screen.tsx'

const QUESTION = '今年我能不能升职？'

const LONG_QUESTION =
  '外地有份新工作，薪水高一截，可孩子明年就要上小学，爱人也不愿搬家。我该不该接下来，先去做一年看看？'

const done = async (...answer: unknown[]) => {
  notifier.toast(JSON.stringify(answer))
  return true
}

/** The screens of the hexagram ritual, in their order. */
export const Hexagram = () => (
  <div className="flex flex-col gap-24">
    <Room label="taboo">
      <LiuyaoTabooScreen onConfirm={() => void done()} />
    </Room>
    <Room label="question">
      <LiuyaoQuestionScreen subjectName="妈妈" onConfirm={question => void done(question)} />
    </Room>
    <Room label="incantation">
      <MingguaScreen question={QUESTION} onDone={() => void done()} />
    </Room>
    <Room label="phases">
      <RitualPhaseScreen {...ASSEMBLING} onDone={() => void done()} />
    </Room>
    <Room label="coins">
      <CoinCastScreen
        questionSummary={LONG_QUESTION}
        initialLines={[1, 0, 0]}
        onProgress={async () => {}}
        onComplete={done}
        onInvalidAbort={() => void done('over')}
      />
    </Room>
    <Room label="dice">
      <DiceThrowScreen
        question={QUESTION}
        title="安 世 应"
        prompt=""
        hint=""
        onSubmit={value => void done(value)}
      />
    </Room>
  </div>
)

const Room = ({ label, children }: { label: string; children: ReactNode }) => (
  <Example label={label}>
    <Screen>
      <div
        className="tv-ritual-room absolute inset-0 flex flex-col"
        style={{ background: 'radial-gradient(120% 80% at 50% 36%, #322d26, #18140f)' }}
      >
        {children}
      </div>
    </Screen>
  </Example>
)
