/*
 * Draws the opening picture: a decorative landscape of stacked layers, then the brand with logo,
 * wordmark and subline. It keeps no state and takes no props; movement comes from the class names.
 * The landscape is hidden from screen readers, and as the heading contains no text, its
 * `aria-label` is what gives it a name. The landing page test finds the splash by that label.
 */
import { BRAND_LOGO_SVG } from '@/ui/brand/brandLogoSvg.ts'
import { svgCssImage } from '@/ui/icons/svgDataUri.ts'
import { BIRD, CLOUD, RIDGES, SUBLINE, WORDMARK } from './splashArt.ts'
import './splash.css'

/** The sun over misty ridges, and the name on the gate. */
export const Splash = () => (
  <div className="tv-splash-root">
    <div className="tv-splash-zen-art" aria-hidden>
      <Drawing className="tv-splash-light" />
      <Drawing className="tv-splash-sun animate-splash-sun" />
      <Drawing className="tv-splash-ridge animate-splash-mtn-1 opacity-20" image={RIDGES.far} />
      <Drawing className="tv-splash-ridge animate-splash-mtn-2 opacity-22" image={RIDGES.middle} />
      <Drawing className="tv-splash-cloud-a animate-splash-cloud-a" image={CLOUD} />
      <Drawing className="tv-splash-ridge animate-splash-mtn-3 opacity-18" image={RIDGES.near} />
      <Drawing className="tv-splash-cloud-b animate-splash-cloud-b" image={CLOUD} />
      <Drawing className="tv-splash-bird-a animate-splash-bird-a" image={BIRD} />
      <Drawing className="tv-splash-bird-b animate-splash-bird-b" image={BIRD} />
    </div>
    <h1 className="tv-splash-brand" aria-label="塔维，你的人生顾问">
      <span className="tv-splash-brand-logo" style={{ backgroundImage: LOGO }} />
      <span className="tv-splash-brand-zi">
        <span className="tv-splash-brand-zi-mask" style={{ WebkitMaskImage: WORDMARK }} />
      </span>
      <span className="tv-splash-brand-sub">
        <span className="tv-splash-brand-sub-mask" style={{ WebkitMaskImage: SUBLINE }} />
      </span>
    </h1>
  </div>
)

/**
 * Built once when the module loads. `Splash` may refer to it from above because it reads it when
 * rendering, after the module has run.
 */
const LOGO = svgCssImage(BRAND_LOGO_SVG)

/**
 * Without an `image` no inline background is set, so the light and the sun get their look from
 * their classes.
 */
const Drawing = ({ className, image }: { className: string; image?: string }) => (
  <div className={className} style={{ backgroundImage: image }} />
)
