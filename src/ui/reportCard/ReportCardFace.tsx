/*
 * Draws the front of a report card in one of two layouts: a count when there are several cards,
 * otherwise an icon with a name. `ReportCardFace` settles layout and watermark from `types` and
 * `totalQuantity`, then hands the chosen inner face only what it prints. Colours and texts come
 * from the look and name tables, and `ScaledDrawing` scales the finished card.
 */
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { Icon } from '../Icon.tsx'
import { iconAliasFor } from '../icons/iconName.ts'
import { REPORT_TYPE_ICON } from '../icons/reportTypeIcon.ts'
import { testIdProps } from '../testIdProps.ts'
import {
  GIFT_CARD_FACE,
  REPORT_CARD_COUNT_COLORS,
  REPORT_CARD_FACE_COLORS,
  REPORT_CARD_FOOTNOTE,
  REPORT_CARD_WATERMARKS,
  reportCardFaceKind,
  reportCardFaceSize,
} from './reportCardLook.ts'
import { REPORT_CARD_NAMES } from './reportCardNames.ts'
import { ScaledDrawing } from './ScaledDrawing.tsx'

/** Heavy paper, lit from the upper left. */
const PAPER_LIGHT = [
  'radial-gradient(130% 120% at 12% 0%, rgba(249,246,240,.12), transparent 55%)',
  'radial-gradient(120% 130% at 100% 100%, rgba(40,12,8,.16), transparent 60%)',
].join()

interface ReportCardFaceProps {
  /**
   * With a quantity of 1, a single entry gives that type's own icon, name and watermark; none or
   * several give the gift's.
   */
  types: readonly ReportType[]
  /** More than one: the face shows how many instead of which. */
  totalQuantity?: number
  scale?: number
  testIdPrefix?: string
}

/** The drawn front of a report card. */
export function ReportCardFace({
  types,
  totalQuantity = 1,
  scale = 1,
  testIdPrefix = 'report-card-face',
}: ReportCardFaceProps) {
  const face = reportCardFaceKind(types)
  // The count wins over the type: `['bazi']` with a quantity of 3 shows `共 3 张`, not its name. A
  // quantity of 0 stays with the named face.
  const isCount = totalQuantity > 1
  // A type's own character goes only with its name: `['bazi']` gets `字`, but three of them get
  // `礼`.
  const watermark =
    face.kind === 'single' && !isCount ? REPORT_CARD_WATERMARKS[face.type] : GIFT_CARD_FACE.watermark

  // The watermark hangs over the lower right corner, where `overflow-hidden` cuts it off. The body
  // needs its `relative`: without it the absolutely placed frame and watermark would be painted
  // over the texts.
  return (
    <ScaledDrawing
      size={reportCardFaceSize(scale)}
      scale={scale}
      className="h-105 w-168 overflow-hidden rounded-8"
      background={`${PAPER_LIGHT}, ${REPORT_CARD_FACE_COLORS.ground}`}
      testIdPrefix={testIdPrefix}
    >
      <div
        {...testIdProps(`${testIdPrefix}-inset`)}
        className="absolute inset-6 rounded-5 border"
        style={{ borderColor: REPORT_CARD_FACE_COLORS.inset }}
      />
      <span
        {...testIdProps(`${testIdPrefix}-watermark`)}
        className="absolute -right-12 -bottom-26 -rotate-8 font-brush text-88 leading-none"
        style={{ color: REPORT_CARD_FACE_COLORS.watermark }}
      >
        {watermark}
      </span>
      <div
        {...testIdProps(`${testIdPrefix}-body`)}
        className="relative flex flex-col items-start px-14 py-13"
      >
        {isCount ? (
          <CountFace typeCount={types.length} quantity={totalQuantity} testIdPrefix={testIdPrefix} />
        ) : (
          <NamedFace type={face.kind === 'single' ? face.type : null} testIdPrefix={testIdPrefix} />
        )}
      </div>
    </ScaledDrawing>
  )
}

// Each line has a fixed height: larger text stays within the frame.
const FOOTNOTE_CLASS = 'font-ui text-9 flex h-13.5 items-center tracking-[0.125rem]'

interface CountFaceProps {
  /**
   * The length of the `types` list, so a type listed twice counts twice.
   */
  typeCount: number
  quantity: number
  testIdPrefix: string
}

/**
 * Lines and gaps add up to 13.5 + 7 + 33 + 5 + 15 = 73.5; with 13 of padding above and below, that
 * is 99.5 of the card's 105. A single type is not counted out, so its last line is just `长期有效`.
 */
const CountFace = ({ typeCount, quantity, testIdPrefix }: CountFaceProps) => (
  <>
    <span
      {...testIdProps(`${testIdPrefix}-count-footnote`)}
      className={FOOTNOTE_CLASS}
      style={{ color: REPORT_CARD_COUNT_COLORS.footnote }}
    >
      {REPORT_CARD_FOOTNOTE}
    </span>
    <span
      {...testIdProps(`${testIdPrefix}-count-title`)}
      className="mt-7 font-brush text-22 flex h-33 items-center tracking-[0.125rem]"
      style={{ color: REPORT_CARD_COUNT_COLORS.title }}
    >
      {`共 ${quantity} 张`}
    </span>
    <span
      {...testIdProps(`${testIdPrefix}-count-sub`)}
      className="mt-5 font-ui text-10 flex h-15 items-center tracking-[0.0625rem]"
      style={{ color: REPORT_CARD_COUNT_COLORS.sub }}
    >
      {typeCount >= 2 ? `${typeCount} 类 · 长期有效` : '长期有效'}
    </span>
  </>
)

interface NamedFaceProps {
  /** Null for cards of several types. */
  type: ReportType | null
  testIdPrefix: string
}

/**
 * Here the sum is 25 + 8 + 28.5 + 3 + 13.5 = 78, or 104 with the padding. Only 1 of the 105 is
 * left, so a taller line eats into the bottom padding.
 */
const NamedFace = ({ type, testIdPrefix }: NamedFaceProps) => (
  <>
    <span
      {...testIdProps(`${testIdPrefix}-icon-slot`)}
      className="flex size-25 items-center justify-center rounded-6"
      style={{ background: REPORT_CARD_FACE_COLORS.paper }}
    >
      <Icon
        name={type ? iconAliasFor(REPORT_TYPE_ICON[type]) : GIFT_CARD_FACE.icon}
        color={REPORT_CARD_FACE_COLORS.icon}
        size={16}
      />
    </span>
    <span
      {...testIdProps(`${testIdPrefix}-name`)}
      className="mt-8 font-brush text-19 flex h-28.5 items-center tracking-[0.125rem]"
      style={{ color: REPORT_CARD_FACE_COLORS.paper }}
    >
      {type ? REPORT_CARD_NAMES[type] : GIFT_CARD_FACE.name}
    </span>
    <span
      {...testIdProps(`${testIdPrefix}-footnote`)}
      className={`mt-3 ${FOOTNOTE_CLASS}`}
      style={{ color: REPORT_CARD_FACE_COLORS.footnote }}
    >
      {REPORT_CARD_FOOTNOTE}
    </span>
  </>
)
