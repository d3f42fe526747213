/*
 * Shows one section of the playground, picked by the part of the address after "#". The links in
 * the list on top change only that hash; the hashchange event then renders Playground again with
 * the matching section. A section's code is loaded when it is first shown.
 */
import { type ComponentType, lazy, Suspense, useEffect, useRef, useSyncExternalStore } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'

/** Every file in `sections` is a section; its component has the file's name. */
const modules = import.meta.glob<Record<string, ComponentType>>('./sections/*.tsx')

/**
 * Made once, outside the components: a lazy component created during rendering would be a new type
 * each time and lose its state. SectionList also relies on these objects staying the same when it
 * compares with ===.
 */
const sections = Object.entries(modules).map(([path, load]) => {
  const name = path.slice('./sections/'.length, -'.tsx'.length)
  // lazy wants a default export, while sections export by name, so the named one is wrapped.
  const Section = lazy(async () => {
    const { [name]: component } = await load()
    if (!component) throw new Error(`${path} exports no ${name}`)
    return { default: component }
  })
  return { name, title: titleOf(name), Section }
})

type SectionEntry = (typeof sections)[number]

/** "TextFields" reads "Text fields". */
function titleOf(name: string) {
  // \B spares the first letter. Capitals in a row are split as well: "QRCode" would read "Q r
  // code".
  return name.replace(/\B[A-Z]/g, letter => ` ${letter.toLowerCase()}`)
}

/** One section at a time, named by the address: all of them together are more than a page can carry. */
export function Playground() {
  const hash = useSyncExternalStore(subscribeToHash, () => location.hash.slice(1))
  // An empty or unknown hash shows the first section; nothing is shown only when there are no
  // sections.
  const section = sections.find(({ name }) => name === hash) ?? sections[0]
  if (!section) return null
  const { name, title, Section } = section

  return (
    <PageShell
      header={<SectionList current={section} />}
      bodyClassName="overscroll-contain"
      scrollToTopKey={name}
    >
      <main id={name} className="mx-auto max-w-[720px] px-16 pt-20 pb-60">
        <h1 className="mb-16 border-hair border-b pb-8 font-brush text-20 text-ink">{title}</h1>
        <Suspense>
          <Section />
        </Suspense>
      </main>
    </PageShell>
  )
}

function subscribeToHash(listener: () => void) {
  window.addEventListener('hashchange', listener)
  return () => window.removeEventListener('hashchange', listener)
}

function SectionList({ current }: { current: SectionEntry }) {
  const currentLink = useRef<HTMLAnchorElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the link changes with the section
  useEffect(() => {
    // By the time the effect runs, the ref points at the new section's link, so a section opened
    // straight from the address has its link scrolled into view too.
    currentLink.current?.scrollIntoView({ inline: 'center' })
  }, [current])

  return (
    <nav className="z-10 flex shrink-0 gap-8 overflow-x-auto border-hair border-b bg-paper px-16 py-10 [scrollbar-width:none]">
      {sections.map(section => (
        <a
          key={section.name}
          ref={section === current ? currentLink : undefined}
          href={`#${section.name}`}
          className={classNames(
            'shrink-0 rounded-full border border-hair px-12 py-6 font-ui text-13',
            section === current ? 'bg-cinnabar-soft text-cinnabar' : 'bg-paper-card text-ink-soft',
          )}
        >
          {section.title}
        </a>
      ))}
    </nav>
  )
}
