/*
 * Presents the teacher on a page of his own: name and roles, biography, specialties, footprint,
 * principles and a signature. The texts come from MASTER, while the section headings and the
 * seal's characters are written here. Small local components draw the ornaments, so that spacing
 * and colour stay the same wherever they recur.
 */
import type { ReactNode } from 'react'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { Button } from '@/ui/Button.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { MASTER } from './masterTexts.ts'

/**
 * Shared by the header's arrow and the button at the bottom, so both leave the page in the same
 * way.
 */
const leave = () => routeNavigator.back()

/**
 * The hairlines come in pairs, "to-l" before "to-r". Each is solid at its inner end, so the line
 * fades towards both edges; swapping the two would leave the gap in the middle. The container is
 * relative because the seal is placed against its corner.
 */
export function MasterIntroPage() {
  return (
    <PageShell header={<SecondaryPageHeader title="老师介绍" onBack={leave} />}>
      <div className="relative px-24 pt-40 pb-32" {...testIdProps('master-intro')}>
        <Seal />
        <div className="text-center">
          <h1 className="font-brush text-38 text-ink leading-[1.3]">{MASTER.name}</h1>
          <p className="mx-auto mt-8 max-w-304 font-body text-13 text-ink-soft leading-[1.7]">
            {MASTER.roles}
          </p>
        </div>
        <div className="my-24 flex items-center gap-10">
          <Hairline fade="to-l" />
          <Diamond className="size-7" />
          <Hairline fade="to-r" />
        </div>
        <Paragraph>{MASTER.biography}</Paragraph>
        <SectionHeading>专业领域</SectionHeading>
        <ul className="flex flex-col gap-10">
          {MASTER.specialties.map(({ label, text }) => (
            <li key={label} className="flex gap-10">
              <Diamond className="mt-11 size-5" />
              <Paragraph>
                <b className="text-ink">{label}</b>：{text}
              </Paragraph>
            </li>
          ))}
        </ul>
        <SectionHeading>服务足迹</SectionHeading>
        <Paragraph>{MASTER.footprint}</Paragraph>
        <SectionHeading>理念</SectionHeading>
        <Paragraph>{MASTER.principles}</Paragraph>
        <div className="mx-auto mt-32 flex w-3/5">
          <Hairline fade="to-l" />
          <Hairline fade="to-r" />
        </div>
        <p className="mt-20 mb-32 text-center font-hand text-20 text-ink-soft">{MASTER.signature}</p>
        <Button
          variant="primary"
          size="tall"
          className="w-full"
          onClick={leave}
          data-testid="master-intro.dismiss"
        >
          知道了
        </Button>
      </div>
    </PageShell>
  )
}

/**
 * Taken out of the flow by its absolute position, so it needs a positioned ancestor and does not
 * push the centred name aside. A long name could run underneath it.
 */
const Seal = () => (
  <div
    className="absolute top-20 right-20 flex h-52 w-42 rotate-[-3deg] flex-col items-center justify-center rounded-4 border-2 border-cinnabar font-brush text-13 text-cinnabar leading-[1.4] opacity-90"
    {...testIdProps('master-intro.seal')}
  >
    <span>鹤石</span>
    <span>道馆</span>
  </div>
)

/**
 * A square turned by 45 degrees. The caller gives the size through className, and without one
 * nothing is visible. shrink-0 keeps it from being squeezed beside long text in a flex row.
 */
const Diamond = ({ className }: { className: string }) => (
  <span className={`shrink-0 rotate-45 bg-cinnabar ${className}`} />
)

/** Fades out towards the side it is named after. */
const Hairline = ({ fade }: { fade: 'to-l' | 'to-r' }) => (
  <span
    className={`h-px flex-1 from-hair to-transparent ${fade === 'to-l' ? 'bg-linear-to-l' : 'bg-linear-to-r'}`}
  />
)

/**
 * The hairline grows to fill whatever width the title leaves, so a longer title simply shortens
 * it.
 */
const SectionHeading = ({ children }: { children: string }) => (
  <div className="mt-28 mb-14 flex items-center gap-10">
    <span className="h-18 w-4 bg-cinnabar" />
    <h2 className="font-brush text-19 text-ink">{children}</h2>
    <Hairline fade="to-r" />
  </div>
)

/**
 * Takes nodes rather than a string because the specialties put a bold label in front of their
 * text.
 */
const Paragraph = ({ children }: { children: ReactNode }) => (
  <p className="text-justify font-body text-15 text-ink-soft leading-[1.95]">{children}</p>
)

export default wrapPage(MasterIntroPage)
