import { type ComponentType, useEffect } from 'react'
import { PageShell } from '@/ui/PageShell.tsx'

/** Every file in `sections` is a section; its component has the file's name. */
const modules = import.meta.glob<Record<string, ComponentType>>('./sections/*.tsx', { eager: true })

const sections = Object.entries(modules).flatMap(([path, exports]) => {
  const name = path.slice('./sections/'.length, -'.tsx'.length)
  const Section = exports[name]
  return Section ? [{ name, title: titleOf(name), Section }] : []
})

/** "TextFields" reads "Text fields". */
function titleOf(name: string) {
  return name.replace(/\B[A-Z]/g, letter => ` ${letter.toLowerCase()}`)
}

export function Playground() {
  useEffect(() => {
    document.getElementById(location.hash.slice(1))?.scrollIntoView()
  }, [])

  return (
    <PageShell header={<SectionList />} bodyClassName="overscroll-contain">
      <main className="mx-auto flex max-w-[720px] flex-col gap-40 px-16 pt-20 pb-60">
        {sections.map(({ name, title, Section }) => (
          <section key={name} id={name} className="scroll-mt-20">
            <h2 className="mb-16 border-hair border-b pb-8 font-brush text-20 text-ink">{title}</h2>
            <Section />
          </section>
        ))}
      </main>
    </PageShell>
  )
}

const SectionList = () => (
  <nav className="z-10 flex shrink-0 gap-8 overflow-x-auto border-hair border-b bg-paper px-16 py-10 [scrollbar-width:none]">
    {sections.map(({ name, title }) => (
      <a
        key={name}
        href={`#${name}`}
        className="shrink-0 rounded-full border border-hair bg-paper-card px-12 py-6 font-ui text-13 text-ink-soft"
      >
        {title}
      </a>
    ))}
  </nav>
)
