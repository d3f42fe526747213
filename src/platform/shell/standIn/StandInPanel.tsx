/*
 * Draws the controls of a played phone over the app and shows what that phone remembers. State
 * comes in through a subscription to the memory, and every input writes back with memory.change,
 * which replaces the state and so causes the next drawing. Events take the other way: the back
 * button and "Leave and return" call send, which passes them to whoever listens in the app.
 * Restarting and reopening go through a page load instead, because the memory outlives the page.
 */
import { useState, useSyncExternalStore } from 'react'
import { PAYING_MOODS, type StandInMemory, type StandInState, WECHAT_MOODS } from './standInMemory.ts'

interface StandInPanelProps {
  memory: StandInMemory
  /** Tells the app what happens to the phone. */
  send(event: string, detail: unknown): void
}

/**
 * A full page load, not a change of route: the scripts start over while the state in localStorage
 * stays. When playShell runs again, it puts a waiting bundle in place and lifts the closed cover,
 * so "Restart" and the cover can share this function. The path has no query, so a "?shell=" wish
 * isn't repeated.
 */
const openApp = () => location.assign('/')

/** The phone's back button at the edge of the screen, and behind the other button what the phone was told. */
export function StandInPanel({ memory, send }: StandInPanelProps) {
  // React compares the snapshots by identity. That works because current returns the same object
  // until change puts a new one in its place; building an object inside current would make React
  // draw without end. Both functions can be handed over bare, since they use no "this".
  const state = useSyncExternalStore(memory.subscribe, memory.current)
  // Kept outside the memory, so the panel is closed again after a restart.
  const [isOpen, setIsOpen] = useState(false)

  // The listeners run synchronously and in this order, so the app has finished its synchronous
  // work for leaving before it hears of the return. The last event only announces a change:
  // document.visibilityState keeps its real value.
  function leaveAndReturn() {
    send('appStateChange', { isActive: false })
    send('appStateChange', { isActive: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }

  return (
    <>
      <style>{STYLES}</style>
      <nav>
        <button type="button" data-testid="shell.back" title="Back" onClick={() => send('backButton', {})}>
          ◁
        </button>
        <button type="button" data-testid="shell.menu" title="Phone" onClick={() => setIsOpen(!isOpen)}>
          ☰
        </button>
      </nav>
      {isOpen && (
        <section data-testid="shell.panel">
          <SystemBars {...state.bars} />
          <p>
            <button type="button" data-testid="shell.return" onClick={leaveAndReturn}>
              Leave and return
            </button>
            <button type="button" data-testid="shell.restart" onClick={openApp}>
              Restart
            </button>
          </p>
          <label>
            Build
            <input
              inputMode="numeric"
              data-testid="shell.build"
              value={state.build}
              onChange={event => memory.change({ build: event.target.value })}
            />
          </label>
          <MoodChoice
            label="WeChat"
            testId="shell.wechat"
            moods={WECHAT_MOODS}
            mood={state.wechat}
            onChange={wechat => memory.change({ wechat })}
          />
          <MoodChoice
            label="Paying"
            testId="shell.paying"
            moods={PAYING_MOODS}
            mood={state.paying}
            onChange={paying => memory.change({ paying })}
          />
          <p>
            Pages: {state.bundle.id}
            {state.nextBundle && `, then ${state.nextBundle.id}`}
          </p>
          <pre data-testid="shell.calls">
            {state.calls.map(({ name, options }) => `${name} ${JSON.stringify(options)}`).join('\n')}
          </pre>
        </section>
      )}
      {state.isAppClosed && (
        <button type="button" className="closed" data-testid="shell.closed" onClick={openApp}>
          The app is closed. Tap to open it.
        </button>
      )}
    </>
  )
}

/**
 * Mood ties the list, the chosen value and the callback together, so a WeChat mood can't end up in
 * the paying field.
 */
interface MoodChoiceProps<Mood extends string> {
  label: string
  testId: string
  moods: readonly Mood[]
  mood: Mood
  onChange(mood: Mood): void
}

/**
 * An option without a value attribute reports its text, so the mood is label, value and React key
 * at once and must be unique in its list. The cast holds because the options come from moods
 * alone.
 */
const MoodChoice = <Mood extends string>({ label, testId, moods, mood, onChange }: MoodChoiceProps<Mood>) => (
  <label>
    {label}
    <select data-testid={testId} value={mood} onChange={event => onChange(event.target.value as Mood)}>
      {moods.map(one => (
        <option key={one}>{one}</option>
      ))}
    </select>
  </label>
)

/** The phone's bars as the app coloured them last. */
const SystemBars = ({ style, ...colors }: StandInState['bars']) => (
  <div
    className="bars"
    style={{
      color: style === 'DARK' ? '#fff' : '#000',
      background: `linear-gradient(${colors.topEdgeColor}, ${colors.topQuarterColor}, ${colors.topCenterColor})`,
      borderColor: colors.bottomColor,
    }}
  >
    9:41
  </div>
)

/**
 * Bare selectors such as "nav" and "*" are harmless to the app only inside a shadow root, which
 * playShell provides; ":host" needs one too. The closed cover has z-index 999 against 900 for the
 * buttons and the panel, so it hides both.
 */
const STYLES = `
  :host { all: initial; }
  * { box-sizing: border-box; font: 12px/1.4 system-ui, sans-serif; }
  nav { position: fixed; right: 0; top: 42%; z-index: 900; display: grid; opacity: 0.6; }
  nav button { width: 26px; height: 34px; padding: 0; border: 0; background: #223; color: #fff; }
  nav button:first-child { border-top-left-radius: 8px; }
  nav button:last-child { border-bottom-left-radius: 8px; }
  section {
    position: fixed; right: 34px; top: 12%; z-index: 900; width: 270px; max-height: 76%; overflow: auto;
    padding: 12px; border-radius: 10px; background: #f4f5f8; color: #223; box-shadow: 0 4px 24px #0005;
  }
  section button, input, select { padding: 4px 8px; border: 1px solid #bbc; border-radius: 6px; background: #fff; }
  p { display: flex; gap: 8px; margin: 8px 0; }
  label { display: flex; align-items: center; justify-content: space-between; margin: 6px 0; }
  input, select { width: 150px; }
  .bars { padding: 3px 10px; border-bottom: 6px solid; border-radius: 6px; }
  pre { margin: 0; font-family: monospace; white-space: pre-wrap; overflow-wrap: anywhere; }
  .closed { position: fixed; inset: 0; z-index: 999; width: 100%; border: 0; background: #111; color: #ccc; }
`
