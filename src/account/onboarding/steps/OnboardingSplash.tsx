/*
 * Renders the opening screen of the onboarding inside OnboardingPageShell: a background picture,
 * the icon with wordmark and tagline, a short text and the start button. It holds no state, and
 * pressing the button does nothing but call onStart. The hidden images at the end show nothing
 * here; they are there for the browser's cache.
 */
import { APP_ICON_DATA_URI } from '@/ui/brand/appIconDataUri.ts'
import { splashMountainsImage } from '@/ui/brand/splashMountainsImage.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { OnboardingPrimaryButton } from './OnboardingButtons.tsx'
import { OnboardingPageShell } from './OnboardingPageShell.tsx'
import { ONBOARDING_ILLUSTRATIONS } from './onboardingImages.ts'
import { SPLASH_COPY } from './onboardingTexts.ts'

/**
 * The background is positioned against the shell, which is relative, and lets clicks through. The
 * blocks with text and the button are relative too, since a positioned picture is painted over
 * siblings that aren't, and it could otherwise cover them. The two flex-1 spacers share the free
 * height equally, which keeps the wordmark midway between the top padding and the small print.
 */
export const OnboardingSplash = ({ onStart }: { onStart: () => void }) => (
  <OnboardingPageShell testId="onboarding.splash" paddingTop={56}>
    <img
      src={splashMountainsImage()}
      alt=""
      className={noMenuImageClass(
        // Fainter behind the small print.
        'pointer-events-none absolute inset-0 size-full object-cover opacity-42 [mask-image:linear-gradient(#000_calc(100%-10rem),rgba(0,0,0,0.25)_calc(100%-8rem))]',
      )}
    />
    <div className="flex-1" />
    <div className="relative flex animate-rise-in flex-col items-center whitespace-nowrap text-ink-warm [animation-delay:60ms]">
      <img
        src={APP_ICON_DATA_URI}
        alt=""
        className={noMenuImageClass('-mb-14 size-128 animate-[tv-onboarding-float_6s_ease-in-out_infinite]')}
      />
      <h1
        className="pl-12 font-body text-42 leading-none tracking-[0.75rem]"
        {...testIdProps('onboarding.splash.wordmark')}
      >
        {SPLASH_COPY.wordmark}
      </h1>
      <p className="mt-10 pl-8 font-ui text-13 text-ink-warm/50 [text-shadow:var(--text-shadow-subject)] tracking-[0.5rem]">
        {SPLASH_COPY.tagline}
      </p>
    </div>
    <div className="flex-1" />
    <p className="relative mx-auto mb-28 max-w-300 animate-rise-in text-balance text-center font-ui text-12 text-ink-warm/55 [text-shadow:var(--text-shadow-subject)] leading-normal tracking-[0.03125rem] [animation-delay:120ms]">
      {SPLASH_COPY.blurb}
    </p>
    <OnboardingPrimaryButton
      label={SPLASH_COPY.cta}
      onClick={onStart}
      className="relative w-full"
      testId="onboarding.splash.start"
    />
    {/* The pictures of the next steps arrive while this one is read. */}
    {ONBOARDING_ILLUSTRATIONS.map(url => (
      <img key={url} src={url} alt="" hidden />
    ))}
  </OnboardingPageShell>
)
