import { REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import { GiftIllustration } from '@/ui/reportCard/GiftIllustration.tsx'
import { GIFT_ILLUSTRATION_SCALES } from '@/ui/reportCard/giftLook.ts'
import { ReportCardFace } from '@/ui/reportCard/ReportCardFace.tsx'
import { REPORT_CARD_FACE_SCALES } from '@/ui/reportCard/reportCardLook.ts'
import { Example } from '../Example.tsx'

const letter = { message: '愿你心里的事，都有一个明白的去处。', fromName: '小雨' }

/** Cards that unlock reports, alone and as a gift. */
export function ReportCards() {
  return (
    <div className="flex flex-col gap-28">
      <Example label="one of each type">
        <div className="flex flex-wrap gap-7">
          {REPORT_TYPES.map(type => (
            <ReportCardFace key={type} types={[type]} />
          ))}
        </div>
      </Example>
      <Example label="two types; five cards of two types; three of one">
        <div className="flex flex-wrap gap-7">
          <ReportCardFace types={['bazi', 'hepan']} totalQuantity={1} />
          <ReportCardFace types={['bazi', 'hepan']} totalQuantity={5} />
          <ReportCardFace types={['bazi']} totalQuantity={3} />
        </div>
      </Example>
      <Example label="congratulations">
        <ReportCardFace types={['hepan']} scale={REPORT_CARD_FACE_SCALES.congrats} />
      </Example>
      <Example label="a gift">
        <div className="self-center">
          <GiftIllustration />
        </div>
      </Example>
      <Example label="a gift with its card">
        <div className="self-center">
          <GiftIllustration polaroid={{ ...letter, reportTypes: ['liuyao'] }} />
        </div>
      </Example>
      <Example label="a gift that someone took">
        <div className="self-center pt-10">
          <GiftIllustration
            scale={GIFT_ILLUSTRATION_SCALES.claimDetail}
            polaroid={{ ...letter, reportTypes: ['bazi', 'hepan'], totalQuantity: 5 }}
            overlay="taken"
          />
        </div>
      </Example>
    </div>
  )
}
