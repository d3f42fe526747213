/*
 * Draws the waiting screen: three rings turning around the app icon, with a label and a progress
 * bar beneath. It takes no props and reads no state, so the bar can't tell how far the work has
 * come. Whoever renders the screen decides when it goes.
 */
import { APP_ICON_DATA_URI } from '@/ui/brand/appIconDataUri.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { OnboardingPageShell } from './OnboardingPageShell.tsx'
import { ONBOARDING_COPY } from './onboardingTexts.ts'
import { DOTTED_RING, INNER_TRIGRAM_RING, OUTER_TRIGRAM_RING } from './trigramRings.ts'

/**
 * All three fill the same box, so later entries are painted over earlier ones. The innermost runs
 * in reverse, with a cycle of 30 seconds against 44 for the outer. The turning class also serves
 * as the React key, so it must differ between entries.
 */
const RINGS = [
  { source: DOTTED_RING, turning: 'animate-[tv-turn_180s_linear_infinite]' },
  { source: OUTER_TRIGRAM_RING, turning: 'animate-[tv-turn_44s_linear_infinite]' },
  { source: INNER_TRIGRAM_RING, turning: 'animate-[tv-turn_30s_linear_infinite_reverse]' },
]

/**
 * The rings and the glow are positioned absolutely and take no room, which leaves the icon alone
 * to be centred; being relative and last, it is painted above them.
 */
export const OnboardingGeneratingScreen = () => (
  <OnboardingPageShell testId="onboarding.generating">
    <div className="flex flex-1 animate-mask-in flex-col items-center justify-center gap-58">
      <div className="relative flex size-272 shrink-0 items-center justify-center">
        {RINGS.map(({ source, turning }) => (
          <img
            key={turning}
            src={source}
            alt=""
            className={noMenuImageClass(`absolute inset-0 size-full ${turning}`)}
          />
        ))}
        <div className="tv-onboarding-glow pointer-events-none absolute inset-52 rounded-full" />
        <img
          src={APP_ICON_DATA_URI}
          alt=""
          className={noMenuImageClass('relative size-104 animate-[tv-turn_18s_linear_infinite]')}
        />
      </div>
      <div className="flex flex-col items-center gap-24">
        <p
          className="font-body font-semibold text-16 text-ink-warm leading-none tracking-[0.125rem]"
          {...testIdProps('onboarding.generating.label')}
        >
          {ONBOARDING_COPY.generating}
        </p>
        <div className="h-3 w-200 overflow-hidden rounded-2 bg-ink-warm/8">
          <div className="tv-onboarding-progress h-full rounded-2 bg-ochre" />
        </div>
      </div>
    </div>
  </OnboardingPageShell>
)
