/*
 * Draws a gift as stacked layers: a wrapped box, its tray, an optional tilted photo card and an
 * optional status stamp. The layers are absolutely positioned without a z-index, so their order in
 * the JSX decides what covers what. They are placed on a fixed drawing of 264 by 240, which
 * `ScaledDrawing` resizes as a whole. One `testIdPrefix` runs through the parts, and each of them
 * builds its test ids from it.
 */
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { Avatar } from '../Avatar.tsx'
import { noMenuImageClass } from '../classRecipes.ts'
import { testIdProps } from '../testIdProps.ts'
import {
  GIFT_BOW_SPEC,
  GIFT_FROM_LABEL,
  GIFT_ILLUSTRATION_COLORS,
  GIFT_MOTIFS,
  GIFT_STAMP_RGB,
  GIFT_STATUS_STAMPS,
  type GiftStamp,
  giftBowDataUri,
  giftIllustrationSize,
} from './giftLook.ts'
import { ReportCardFace } from './ReportCardFace.tsx'
import { ScaledDrawing } from './ScaledDrawing.tsx'

interface GiftPolaroidProps {
  reportTypes: readonly ReportType[]
  /**
   * Left out, it counts as 1, the default of `ReportCardFace`; from 2 up the card shows the count
   * instead of a name.
   */
  totalQuantity?: number
  message: string
  fromAvatarUrl?: string | null
  fromName?: string
}

interface GiftIllustrationProps {
  /**
   * Changes the size of the picture, not its layout: 0.85 reserves 224 by 204 for the drawing of
   * 264 by 240.
   */
  scale?: number
  /** What lies in the box, with a few words. */
  polaroid?: GiftPolaroidProps
  /** Why the gift can't be taken any more. */
  overlay?: GiftStamp
  testIdPrefix?: string
}

/** A wrapped box on its tray. */
export function GiftIllustration({
  scale = 1,
  polaroid,
  overlay,
  testIdPrefix = 'gift-illustration',
}: GiftIllustrationProps) {
  // `h-240 w-264` has to agree with the size behind `giftIllustrationSize`, or the reserved space
  // no longer fits the drawing. The box takes 214 of the height and the tray the other 26.
  return (
    <ScaledDrawing
      size={giftIllustrationSize(scale)}
      scale={scale}
      className="h-240 w-264"
      testIdPrefix={testIdPrefix}
    >
      <GiftBox testIdPrefix={testIdPrefix} />
      <div
        {...testIdProps(`${testIdPrefix}-tray`)}
        className="absolute -inset-x-6 bottom-0 h-26 rounded-b-6 [clip-path:polygon(2.5%_0,97.5%_0,100%_100%,0_100%)]"
        style={{ background: GIFT_ILLUSTRATION_COLORS.tray }}
      />
      {polaroid && <GiftPolaroid {...polaroid} testIdPrefix={testIdPrefix} />}
      {overlay && <GiftStatusStamp stamp={overlay} testIdPrefix={testIdPrefix} />}
    </ScaledDrawing>
  )
}

interface PartProps {
  testIdPrefix: string
}

/**
 * The horizontal ribbon runs from 192 to 201. The bow starts at 174 and is 34 high, so its knot
 * sits at 191, close to where the ribbons cross.
 */
const GiftBox = ({ testIdPrefix }: PartProps) => (
  <div
    {...testIdProps(`${testIdPrefix}-box`)}
    className="absolute inset-x-0 top-0 h-214 overflow-hidden rounded-t-8 rounded-b-3 shadow-[0_20px_44px_-20px_rgba(40,32,24,.38)]"
    style={{ background: GIFT_ILLUSTRATION_COLORS.wrap }}
  >
    <span
      {...testIdProps(`${testIdPrefix}-motif-lucky`)}
      className="absolute top-118 left-16 -rotate-10 font-brush text-34 text-cinnabar/7"
    >
      {GIFT_MOTIFS.lucky}
    </span>
    <span
      {...testIdProps(`${testIdPrefix}-motif-proper`)}
      className="absolute top-34 right-18 rotate-8 font-brush text-30"
      style={{ color: GIFT_ILLUSTRATION_COLORS.motifInk }}
    >
      {GIFT_MOTIFS.proper}
    </span>
    <div
      {...testIdProps(`${testIdPrefix}-ribbon-v`)}
      className="absolute inset-y-0 left-1/2 w-9 -translate-x-1/2 bg-cinnabar/16"
    />
    <div
      {...testIdProps(`${testIdPrefix}-ribbon-h`)}
      className="absolute inset-x-0 top-192 h-9 bg-cinnabar/16"
    />
    <img
      {...testIdProps(`${testIdPrefix}-bow`)}
      className={noMenuImageClass(
        'absolute top-174 left-1/2 h-34 w-54 max-w-none -translate-x-1/2 object-contain',
      )}
      src={giftBowDataUri(GIFT_BOW_SPEC)}
      alt=""
      draggable={false}
    />
  </div>
)

/**
 * The card is 184 wide with 8 of padding on either side, which leaves exactly the 168 of a
 * `ReportCardFace` at its default scale. The `-face` in the prefix keeps the ids of the face apart
 * from those of the gift.
 */
const GiftPolaroid = ({
  reportTypes,
  totalQuantity,
  message,
  fromAvatarUrl,
  fromName,
  testIdPrefix,
}: GiftPolaroidProps & PartProps) => (
  <div
    {...testIdProps(`${testIdPrefix}-polaroid`)}
    className="absolute top-14 left-1/2 w-184 -translate-x-1/2 -rotate-4 rounded-10 bg-paper-bright px-8 pt-8 pb-7 shadow-[0_12px_26px_-12px_rgba(40,32,24,.35)]"
  >
    <ReportCardFace types={reportTypes} totalQuantity={totalQuantity} testIdPrefix={`${testIdPrefix}-face`} />
    <p
      {...testIdProps(`${testIdPrefix}-note`)}
      className="mx-3 mt-8 font-body text-12.5 leading-[1.65]"
      style={{ color: GIFT_ILLUSTRATION_COLORS.note }}
    >
      {message}
    </p>
    <div
      {...testIdProps(`${testIdPrefix}-from`)}
      className="mx-3 mt-4 mb-1 flex items-center justify-end gap-4 font-body text-10.5 text-ink-ghost"
    >
      <span>{GIFT_FROM_LABEL}</span>
      <Avatar url={fromAvatarUrl} size={15} />
      {fromName && <span>{fromName}</span>}
    </div>
  </div>
)

/**
 * The veil comes first and reaches 8 beyond the drawing, past the 6 by which the tray sticks out,
 * so it fades the whole gift but not the stamp. `GIFT_STAMP_RGB` is a bare triple because border
 * and text use it with different opacities.
 */
const GiftStatusStamp = ({ stamp, testIdPrefix }: { stamp: GiftStamp } & PartProps) => (
  <>
    <div {...testIdProps(`${testIdPrefix}-veil`)} className="absolute -inset-8 rounded-10 bg-paper/55" />
    <div
      {...testIdProps(`${testIdPrefix}-stamp`)}
      className="absolute -top-10 -right-8 rotate-8 whitespace-nowrap rounded-6 border-[1.5px] py-3 pr-8 pl-12 shadow-[0_8px_18px_-10px_rgba(40,32,24,.3)]"
      style={{
        background: GIFT_ILLUSTRATION_COLORS.stampGround,
        borderColor: `rgba(${GIFT_STAMP_RGB}, .6)`,
      }}
    >
      <span
        {...testIdProps(`${testIdPrefix}-stamp-text`)}
        className="whitespace-nowrap font-brush text-17 tracking-[0.25rem]"
        style={{ color: `rgba(${GIFT_STAMP_RGB}, .78)` }}
      >
        {GIFT_STATUS_STAMPS[stamp]}
      </span>
    </div>
  </>
)
