import type { ReactNode } from 'react'
import type { SharedReportFull, SharedReportPreview } from '@/api/reportEndpoints.ts'
import { liuyaoQuestionOf, matchReportTitle, sharedReportTitle } from '@/shared/shareTexts.ts'
import { collectBodyStrings } from './collectBodyStrings.ts'

interface SharedReportTextsProps {
  shared: Pick<SharedReportPreview, 'skill' | 'shareLabel' | 'chart'>
  children: ReactNode
}

/** A shared report in plain words, whatever its kind. */
export function SharedReportTexts({
  shared: { skill, shareLabel, chart },
  children,
}: SharedReportTextsProps) {
  const question = liuyaoQuestionOf(skill, chart)
  return (
    <article className="tv-report-selectable min-h-dvh-safe px-24 pt-[calc(env(safe-area-inset-top,0px)+1.25rem)] pb-48 font-body text-ink">
      <header className="select-none text-center">
        <p className="mx-auto w-fit rounded-full border border-hair bg-paper-card px-12 py-5 text-12 text-ink-soft leading-[1.4]">
          朋友分享
        </p>
        <h1 className="mt-28 text-balance font-brush text-26 leading-[1.4]">
          {sharedReportTitle(skill, shareLabel)}
        </h1>
        <p className="mt-8 text-12 text-ink-faint">为保护隐私,生辰与身份明细已脱敏</p>
      </header>
      <div className="mt-24 mb-26 flex flex-col gap-10">
        {question && <Fact label="所问">{question}</Fact>}
        <Fact label="四柱">已为你排定{matchReportTitle(skill)}四柱 · 生辰已脱敏</Fact>
      </div>
      {children}
    </article>
  )
}

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <section className="rounded-12 border border-hair-soft bg-paper-card px-16 py-12">
    <h2 className="select-none text-12 text-cinnabar">{label}</h2>
    <p className="tv-prose mt-4 text-15 leading-[1.7]">{children}</p>
  </section>
)

/** All that was written, for reports whose own view can't draw them. */
export function SharedReportParagraphs({ shared }: { shared: SharedReportFull }) {
  const texts = collectBodyStrings(shared.body)
  return (
    <SharedReportTexts shared={shared}>
      <Paragraphs texts={texts.length > 0 ? texts : ['暂无可展示的正文内容。']} />
    </SharedReportTexts>
  )
}

export const Paragraphs = ({ texts }: { texts: readonly string[] }) => (
  <div className="flex flex-col gap-14">
    {texts.map((text, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a text may come twice
      <p key={index} className="tv-prose text-16 leading-[1.85]">
        {text}
      </p>
    ))}
  </div>
)
