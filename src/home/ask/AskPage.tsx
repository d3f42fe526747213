/*
 * Holds the whole state of the ask page and hands it to the subject row, the wheel, the question
 * field, the examples and the picker. These keep no copy of the choice: they report taps and input
 * back, and the page puts them into the one state object. Sending reads that state together with
 * the profile, builds the launch and gives it to useAskLaunch, whose isSending then dims the page
 * and sets the wheel spinning.
 */
import { useState } from 'react'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { ASK_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { splashMountainsImage } from '@/ui/brand/splashMountainsImage.ts'
import { classNames } from '@/ui/classNames.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { TabBar } from '@/ui/frame/TabBar.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { usePageScrollRestore } from '../usePageScrollRestore.ts'
import { AskQuestion, ExampleQuestions } from './AskQuestion.tsx'
import { AskSubjectPicker } from './AskSubjectPicker.tsx'
import { AskSubjectRow } from './AskSubjectRow.tsx'
import { askSkill } from './askSkills.ts'
import { askedPeople, askLaunch, FIRST_ASK_STATE, pickAskPerson, selectAskSkill } from './askState.ts'
import { SkillWheel } from './SkillWheel.tsx'
import { useAskLaunch } from './useAskLaunch.ts'
import { useWheelHint } from './useWheelHint.ts'
import '../float.css'

/** A skill, a person and a question, which go to the master together. */
function AskPage() {
  useInviteShareMessage()
  usePageScrollRestore('ask')
  const { data: profile } = useProfileMe()
  const [state, setState] = useState(FIRST_ASK_STATE)
  // Merges into the current state, not the one of this render, so two changes in the same event
  // don't undo each other.
  const change = (part: Partial<typeof state>) => setState(current => ({ ...current, ...part }))
  const hint = useWheelHint()
  // While sending, the scrim lies at z-50 and the wheel rises to z-51 above it. The container
  // around the wheel must therefore not form a stacking context of its own, or the wheel would
  // sink below the scrim with it.
  const { isSending, launch } = useAskLaunch()
  // Empty until the profile is there, so the helpers can take a list in any case.
  const contacts = profile?.contacts ?? []

  // Tapping another skill empties the question, while tapping the selected one keeps it. Either
  // tap dismisses the hint.
  function selectSkill(index: number) {
    setState(current => selectAskSkill(current, index))
    hint.dismiss()
  }
  // Serves both the button and the field's confirm. The self is null as long as the profile lacks
  // it.
  const ask = () => void launch(askLaunch(state, profile?.self ?? null, contacts))

  return (
    <main className="relative min-h-dvh-safe overflow-clip bg-surface-app" {...testIdProps('ask.page')}>
      <img
        src={splashMountainsImage()}
        alt=""
        className={noMenuImageClass('pointer-events-none absolute inset-0 size-full object-cover opacity-42')}
      />
      <div
        className={classNames(
          'fixed inset-0 z-50 bg-ask-sendoff-scrim transition-opacity duration-450',
          !isSending && 'pointer-events-none opacity-0',
        )}
      />
      <div className="relative mx-auto max-w-528 px-24 pt-[max(var(--ask-top)*var(--spacing),env(safe-area-inset-top,0px)+12px)] [--ask-top:48] [@media(max-height:600px)]:[--ask-top:24] pb-[calc(env(safe-area-inset-bottom,0px)+100*var(--spacing))]">
        <AskSubjectRow state={state} profile={profile} onOpenPicker={() => change({ taPick: true })} />
        <SkillWheel
          sel={state.sel}
          kick={state.kick}
          sending={isSending}
          hint={hint.isVisible}
          onSelect={selectSkill}
        />
        <p
          className="flex items-baseline justify-center gap-4 font-keben text-13 text-ink-warm-70 leading-[1.6]"
          {...testIdProps('ask.desc')}
        >
          <span className="text-20 text-ochre-35 leading-none">“</span>
          {askSkill(state.sel).desc}
          <span className="text-20 text-ochre-35 leading-none">”</span>
        </p>
        <AskQuestion value={state.q} isSending={isSending} onInput={q => change({ q })} onConfirm={ask} />
        <Button
          variant="primary"
          className="mt-10 h-38 min-h-0! w-full"
          onClick={ask}
          {...testIdProps('ask.submit')}
        >
          去提问
        </Button>
        <ExampleQuestions
          sel={state.sel}
          isAboutMe={!askedPeople(state, contacts).person}
          onPick={q => change({ q })}
        />
      </div>
      <AskSubjectPicker
        state={state}
        profile={profile}
        onPick={id => setState(current => pickAskPerson(current, id))}
        onClose={() => change({ taPick: false })}
      />
      <TabBar active="ask" />
    </main>
  )
}

export default wrapPage(withLoginRequired(AskPage, ASK_PAGE_PATH))
