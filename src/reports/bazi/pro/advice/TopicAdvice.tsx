/*
 * Renders the advice by topic, in the fixed order study, career, marriage, body and 趋避. A topic
 * may be missing from the data altogether, so its fields are read with optional chaining and Topic
 * decides whether a heading is due. Three of the topics can carry extra boxes below their
 * paragraphs.
 */
import type { ReactNode } from 'react'
import type { ReportTopics } from '../../data/MingshuReportData.ts'
import { ProParagraphs } from '../ProParagraphs.tsx'
import { ProSubheading } from '../ProSection.tsx'
import { FavourableDirectionBoxes, TreasuryNoteBox, ZodiacMatchBoxes } from './TopicBoxes.tsx'

interface TopicAdviceProps {
  topics: ReportTopics
  /** Stands for the advice on the body where there is none. */
  healthFallback: readonly string[]
}

export function TopicAdvice({ topics, healthFallback }: TopicAdviceProps) {
  const { study, career, marriage, body, quBi } = topics
  // An empty list counts like a missing body, so the older health texts show in both cases. The 补库
  // box below depends on body itself and can appear under fallback paragraphs.
  const bodyParas = body && body.paras.length > 0 ? body.paras : healthFallback
  return (
    <>
      <Topic title="学习" paras={study?.paras} />
      <Topic title="事业" paras={career?.paras} />
      <Topic title="婚姻" paras={marriage?.paras}>
        {marriage?.heHun && <ZodiacMatchBoxes heHun={marriage.heHun} />}
      </Topic>
      <Topic title="身体" paras={bodyParas}>
        {body?.buKu?.needed && <TreasuryNoteBox buKu={body.buKu} />}
      </Topic>
      <Topic title="趋避" paras={quBi?.paras}>
        {quBi?.fangWei && <FavourableDirectionBoxes fangWei={quBi.fangWei} />}
      </Topic>
    </>
  )
}

interface TopicProps {
  title: string
  paras?: readonly string[]
  children?: ReactNode
}

/** Left out when there is nothing to say. */
function Topic({ title, paras = [], children }: TopicProps) {
  // A box whose condition fails arrives as undefined or false and counts as no children. A topic
  // with a box but no paragraphs still gets its heading.
  if (paras.length === 0 && !children) return null
  return (
    <div>
      <ProSubheading>{title}</ProSubheading>
      {paras.length > 0 && <ProParagraphs arr={paras} />}
      {children}
    </div>
  )
}
