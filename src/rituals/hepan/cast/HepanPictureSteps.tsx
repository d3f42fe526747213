/*
 * Draws the two steps of the cast that show a picture: how the charts combine or clash, and the
 * match from its angles. Each drawing is built as SVG text from fields of the cast and set as a
 * CSS background image, so its words are no text of the page. The badges below the zodiac are real
 * elements, made from the same chips as the picture, and come one by one: the first three start at
 * 0.55, 0.69 and 0.83.
 */
import { classNames } from '@/ui/classNames.ts'
import { svgCssImage } from '@/ui/icons/svgDataUri.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { startAfter } from '../../kit/startAfter.ts'
import type { HepanCast } from './HepanCast.ts'
import { hepanRadarSvg } from './hepanRadar.ts'
import { hepanRelationChips, zodiacRelationKind } from './hepanRelations.ts'
import { hepanZodiacSvg } from './hepanZodiac.ts'

/**
 * Contain keeps the proportions of a drawing and shows it whole. The zodiac box has the 230 by 124
 * of its SVG, so there is no empty margin.
 */
const PICTURE = 'bg-center bg-contain bg-no-repeat'

/** What combines between the two charts, and what clashes. */
export const HepanRelationsStep = ({ zodA, zodB, castChips }: HepanCast) => (
  <>
    <div
      className={`nc-card-in h-124 w-230 ${PICTURE}`}
      style={{
        ...startAfter(0.3),
        backgroundImage: svgCssImage(hepanZodiacSvg(zodA, zodB, zodiacRelationKind(castChips))),
      }}
      {...testIdProps('hepan-cast.relation')}
    />
    <div
      className="mt-28 flex max-w-240 flex-wrap justify-center gap-10"
      {...testIdProps('hepan-cast-badges')}
    >
      {hepanRelationChips(castChips).map(({ ch, good }, index) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: the same badge may come more than once
          key={index}
          className={classNames(
            'nc-card-in flex size-34 items-center justify-center rounded-full border font-body',
            ch.length > 1 ? 'text-11.5' : 'text-15',
            good
              ? 'border-[rgba(200,90,60,.6)] bg-[rgba(200,90,60,.16)] text-[#eaa584]'
              : 'border-[rgba(180,168,140,.4)] text-ink-faint',
          )}
          style={startAfter(0.55 + 0.14 * index)}
        >
          {ch}
        </span>
      ))}
    </div>
  </>
)

/** The match from five sides: never one sum. */
export const HepanAnglesStep = ({ axes }: HepanCast) => (
  <>
    <div className="nc-card-in size-210" style={startAfter(0.4)} {...testIdProps('hepan-cast.radar')}>
      <div
        className={`size-full ${PICTURE}`}
        style={{ backgroundImage: svgCssImage(hepanRadarSvg(axes)) }}
        {...testIdProps('hepan-cast.radar-h5-bg')}
      />
    </div>
    <p className="nc-rise mt-24 font-body text-12 text-ink-faint" style={startAfter(1.1)}>
      只 定 角 度 · 不 给 总 分
    </p>
  </>
)
