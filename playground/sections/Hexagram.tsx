/*
 * Shows the screens of the hexagram ritual inside a frame, with a row of buttons to choose one.
 * The chosen name is looked up in SCREENS, which builds the screen with fixed starting values.
 * What a screen hands back goes to a toast.
 */
import { type ComponentProps, type ReactNode, useState } from 'react'
import { notifier } from '@/platform/notifier.ts'
import { MingguaScreen } from '@/rituals/liuyao/ceremony/MingguaScreen.tsx'
import { RitualPhaseScreen } from '@/rituals/liuyao/ceremony/RitualPhaseScreen.tsx'
import { ASSEMBLING } from '@/rituals/liuyao/ceremonyTexts.ts'
import { CoinCastScreen } from '@/rituals/liuyao/coins/CoinCastScreen.tsx'
import { DiceThrowScreen } from '@/rituals/liuyao/dice/DiceThrowScreen.tsx'
import { LiuyaoQuestionScreen } from '@/rituals/liuyao/question/LiuyaoQuestionScreen.tsx'
import { LiuyaoTabooScreen } from '@/rituals/liuyao/question/LiuyaoTabooScreen.tsx'
import '@/rituals/overlay/ritualRoom.css'
import { Button } from '@/ui/Button.tsx'
import { Screen } from '../Screen.tsx'

const QUESTION = '今年我能不能升职？'

const LONG_QUESTION =
  '外地有份新工作，薪水高一截，可孩子明年就要上小学，爱人也不愿搬家。我该不该接下来，先去做一年看看？'

/**
 * Takes whatever a screen answers and shows it as a list: done('over') reads ["over"], done()
 * reads []. It resolves to true, in contrast to the handler of "unsent".
 */
const done = async (...answer: unknown[]) => {
  notifier.toast(JSON.stringify(answer))
  return true
}

/**
 * Functions, so that only the chosen screen is built. The keys label the buttons, in this order.
 */
const SCREENS: Readonly<Record<string, () => ReactNode>> = {
  taboo: () => <LiuyaoTabooScreen onConfirm={() => void done()} />,
  question: () => <LiuyaoQuestionScreen subjectName="妈妈" onConfirm={question => void done(question)} />,
  incantation: () => <MingguaScreen question={QUESTION} onDone={() => void done()} />,
  phases: () => <RitualPhaseScreen {...ASSEMBLING} onDone={() => void done()} />,
  // Starts with three of the six lines thrown; "last line" starts with five, so a single throw is
  // left.
  coins: () => <Coins initialLines={[1, 0, 0]} />,
  'last line': () => <Coins initialLines={[1, 0, 0, 1, 1]} />,
  // This and the next entry start with a count of invalid throws and a stage, so those states can
  // be seen without throwing badly on purpose.
  calm: () => <Coins initialInvalidState={{ invalid: 6, stage: 'calm' }} />,
  ended: () => <Coins initialInvalidState={{ invalid: 9, stage: 'ended' }} />,
  // All six lines are there and onComplete resolves to false, which shows the screen when its
  // result isn't taken.
  unsent: () => <Coins initialLines={[1, 0, 0, 1, 1, 1]} onComplete={async () => false} />,
  dice: () => (
    <DiceThrowScreen
      question={QUESTION}
      title="安 世 应"
      prompt=""
      hint=""
      onSubmit={value => void done(value)}
    />
  ),
}

/** The screens of the hexagram ritual, one at a time: the phone's motion reaches only one. */
export function Hexagram() {
  // The name is also the key of the room below. Without that key, going from "coins" to "calm"
  // would keep the same CoinCastScreen with its old state, and the new starting values would be
  // ignored.
  const [name, setName] = useState('coins')
  return (
    <div>
      <div className="mb-16 flex flex-wrap gap-8">
        {Object.keys(SCREENS).map(screen => (
          <Button
            key={screen}
            variant={screen === name ? 'primary' : 'secondary'}
            onClick={() => setName(screen)}
          >
            {screen}
          </Button>
        ))}
      </div>
      <Screen>
        <div
          key={name}
          className="tv-ritual-room absolute inset-0 flex flex-col"
          style={{ background: 'radial-gradient(120% 80% at 50% 36%, #322d26, #18140f)' }}
        >
          {SCREENS[name]?.()}
        </div>
      </Screen>
    </div>
  )
}

/**
 * The given props are spread last, so an entry can replace any default, as "unsent" does with
 * onComplete.
 */
const Coins = (start: Partial<ComponentProps<typeof CoinCastScreen>>) => (
  <CoinCastScreen
    questionSummary={LONG_QUESTION}
    onProgress={async () => {}}
    onComplete={done}
    onInvalidAbort={() => void done('over')}
    {...start}
  />
)
