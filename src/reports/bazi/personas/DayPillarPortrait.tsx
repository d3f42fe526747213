/*
 * Draws the portrait of a day pillar from its two characters. Joined, they look up the persona and
 * the picture; singly, they give the imagery line and the coloured chips. Each lookup may fail by
 * itself, and the part that depends on it is then left out, so a pair without a persona still gets
 * a name and its chips.
 */
import { hexToRgba } from '@/reports/kit/colorText.ts'
import { symbolColor } from '@/reports/kit/symbolColor.ts'
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { BRANCH_IMAGERY, STEM_IMAGERY } from '@/shared/charts/chartSymbols.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { DAY_PILLAR_PERSONA_MAP } from './dayPillarPersonas.ts'
import { rizhuImageUrl } from './personaPictures.ts'

/**
 * The two characters come separately and needn't form one of the sixty pairs.
 */
interface DayPillarPortraitProps {
  stem: string
  branch: string
  /** Names the day where it has no portrait. */
  fallbackName?: string
}

/** Who is born on such a day: picture, name, a saying, five traits, a strength and something to work on. */
export function DayPillarPortrait({ stem, branch, fallbackName }: DayPillarPortraitProps) {
  // The stem must come first: 丙 and 子 give 丙子, the form in which both the personas and the
  // pictures are looked up.
  const pair = stem + branch
  // Without a persona, the heading falls back to fallbackName, and to the pair itself if that is
  // missing or empty. The quote found here is already cut into pieces whose texts serve as React
  // keys, so no two pieces of one quote may be equal.
  const persona = DAY_PILLAR_PERSONA_MAP.get(pair)
  // Undefined for a pair outside the cycle, in which case no image is drawn.
  const picture = rizhuImageUrl(pair)
  // Both are needed for the imagery line: 丙 and 子 give 太阳 · 寒潭, while one unknown character drops
  // the whole line rather than leaving half of it.
  const [stemImage, branchImage] = [STEM_IMAGERY[stem], BRANCH_IMAGERY[branch]]

  return (
    <div className="relative">
      <div className="flex select-none flex-col items-center">
        {picture && (
          <img
            className={noMenuImageClass('h-107 w-132 object-contain')}
            src={picture}
            alt=""
            draggable={false}
          />
        )}
        <p className="mt-12 pl-4 text-center font-brush text-30 text-ink leading-tight tracking-[4px]">
          {persona?.name ?? (fallbackName || pair)}
        </p>
        <div className="mt-12 flex gap-8">
          <SymbolChip character={stem} />
          <SymbolChip character={branch} />
        </div>
        {stemImage && branchImage && (
          <p className="mt-8 font-body text-12 text-ink-faint">{`${stemImage} · ${branchImage}`}</p>
        )}
      </div>
      {persona && (
        <>
          <p className="relative mt-22 ml-20 font-body font-bold text-15 text-ink leading-[1.8]">
            <span
              aria-hidden="true"
              className="absolute top-0 right-full text-32 text-report-accent/50 leading-none"
            >
              “
            </span>
            {persona.quote.map(({ t, hot }) => (
              <span key={t} className={hot ? 'text-report-accent' : undefined}>
                {t}
              </span>
            ))}
          </p>
          <ul className="mt-14 flex flex-wrap gap-8">
            {persona.keywords.map(keyword => (
              <li
                key={keyword}
                className="rounded-full border border-hair bg-white/70 px-11 py-4 font-body text-13 text-ink-soft leading-normal"
              >
                {keyword}
              </li>
            ))}
          </ul>
          <hr className="my-16 border-hair-soft" />
          <PortraitRow label="长板" labelClass="text-wuxing-mu" text={persona.strength} />
          <PortraitRow label="功课" labelClass="text-[#b4703f]" text={persona.homework} />
        </>
      )}
    </div>
  )
}

/**
 * One character in the colour of its symbol, on a tint of the same colour.
 */
function SymbolChip({ character }: { character: string }) {
  const themed = useThemeColor()
  // The tint is worked out from this plain colour at a tenth of its strength, and only then
  // themed. Theming first would hand hexToRgba whatever form the theme returns.
  const color = symbolColor(character)
  return (
    <span
      className="flex size-27 items-center justify-center rounded-7 font-bold font-kai text-15 leading-none"
      style={{ color: themed(color), background: themed(hexToRgba(color, 0.1)) }}
    >
      {character}
    </span>
  )
}

/**
 * The label has a fixed width and doesn't shrink, so the texts of the rows begin at the same edge
 * and wrap beside the label, not under it.
 */
const PortraitRow = ({ label, labelClass, text }: { label: string; labelClass: string; text: string }) => (
  <div className="mt-10 flex gap-12">
    <span className={`w-34 shrink-0 select-none pt-2 font-body text-13 tracking-[0.2em] ${labelClass}`}>
      {label}
    </span>
    <p className="tv-prose flex-1 font-body text-14 text-ink leading-[1.8]">{text}</p>
  </div>
)
