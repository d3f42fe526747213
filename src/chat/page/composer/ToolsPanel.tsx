/*
 * Shows the composer's tools in a panel that opens by growing a grid row from 0fr to 1fr, so no
 * height has to be measured. The panel's mode comes from the shared `ComposerPanel` store, and
 * closing goes back to it as a dispatched action. Tools that fit one page are drawn as a single
 * `ToolGrid`; more of them go to `ToolsPager`, which scrolls sideways and marks the current page
 * with a dot.
 */
import { type UIEvent, useEffect, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { useOpenLayer } from '@/ui/layers/useModalKeys.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ComposerPanel } from '../controller/composerPanel/createComposerPanel.ts'
import { CHAT_ROOT_CLASS } from '../layout/chatRootClass.ts'
import { type ComposerTool, ToolGrid } from './ToolGrid.tsx'
import { chunkPages, clampPageIndex, hasMultiplePages } from './toolPages.ts'

interface ToolsPanelProps {
  panel: ComposerPanel
  tools: readonly ComposerTool[]
}

/** Slides open below the composer's row, as high as its tools need. */
export function ToolsPanel({ panel: { usePanel, dispatch }, tools }: ToolsPanelProps) {
  // Without tools the panel counts as closed even in panel mode, so neither an empty strip nor an
  // open layer appears.
  const isOpen = usePanel(({ mode }) => mode === 'panel') && tools.length > 0
  // The chat opens quicker without the pictures of what nobody sees.
  const [wasOpened, setWasOpened] = useState(isOpen)
  // Setting state while rendering makes React render again before it goes on to the children; the
  // condition ends that after one round. It is never set back, so the tools are still drawn while
  // the panel closes.
  if (isOpen && !wasOpened) setWasOpened(true)
  // Kept in state rather than in a ref: the element's arrival causes a render, and the two hooks
  // below then get it.
  const [slide, setSlide] = useState<HTMLElement | null>(null)
  useOpenLayer(isOpen ? slide : null, () => dispatch({ type: 'close-panel' }))
  useEffect(() => (slide ? settleWithKeyboard(slide) : undefined), [slide])
  const pages = chunkPages(tools)
  return (
    <div
      ref={setSlide}
      inert={!isOpen}
      className={classNames(
        'grid transition-[grid-template-rows] duration-200 ease-in-out',
        isOpen ? 'grid-rows-[1fr]' : 'grid-rows-[0fr]',
      )}
      {...testIdProps('chat.tools-panel')}
    >
      <div className="max-h-250 min-h-0 overflow-hidden">
        {wasOpened && (
          <div
            className={classNames(
              'pt-16 pb-8 starting:-translate-y-8 starting:opacity-0 transition-[opacity,translate] duration-200 ease-out',
              !isOpen && '-translate-y-8 opacity-0',
            )}
          >
            {hasMultiplePages(pages) ? (
              <ToolsPager pages={pages} />
            ) : (
              <ToolGrid tools={tools} tid="chat.tools-grid" />
            )}
          </div>
        )}
      </div>
    </div>
  )
}

/** A keyboard that comes or goes lifts or lowers the composer at once: it must not travel on after that. */
function settleWithKeyboard(panel: HTMLElement) {
  const observer = new ResizeObserver(() => {
    // Jumps to the end of the height transition. `getAnimations()` without `subtree` returns only
    // the panel's own animations, so the fade of the content inside runs on.
    for (const slide of panel.getAnimations()) slide.finish()
  })
  const page = panel.closest(`.${CHAT_ROOT_CLASS}`)
  if (page) observer.observe(page)
  return () => observer.disconnect()
}

/**
 * Each grid is as wide as the scroller and snaps to its start, so one page fills the view. Grids
 * and dots are keyed by the first tool of their page.
 */
function ToolsPager({ pages }: { pages: readonly (readonly ComposerTool[])[] }) {
  const [scrolledPage, setScrolledPage] = useState(0)
  // The list may shrink after the user has scrolled: with page 2 remembered and two pages left,
  // this gives 1, so a dot stays lit.
  const currentPage = clampPageIndex(scrolledPage, pages.length)

  // The page changes at the halfway point: at a width of 360, a scroll of 170 rounds to page 0 and
  // one of 190 to page 1.
  function handleScroll({ currentTarget: { scrollLeft, clientWidth } }: UIEvent) {
    // A closed page measures nothing.
    if (clientWidth > 0) setScrolledPage(Math.round(scrollLeft / clientWidth))
  }

  return (
    <div {...testIdProps('chat.tools-pager')}>
      <div
        className="flex h-182 snap-x snap-mandatory overflow-x-auto overscroll-x-contain [scrollbar-width:none]"
        onScroll={handleScroll}
        {...testIdProps('chat.tools-swiper')}
      >
        {pages.map((tools, index) => (
          <ToolGrid key={tools[0]?.id} tools={tools} tid={`chat.tools-grid.page-${index}`} />
        ))}
      </div>
      <div className="flex justify-center gap-5 pt-8" {...testIdProps('chat.tools-dots')}>
        {pages.map((tools, index) => (
          <span
            key={tools[0]?.id}
            className={classNames(
              'h-5 rounded-full transition-[width] duration-200',
              index === currentPage ? 'w-14 bg-ochre-d' : 'w-5 bg-hair',
            )}
          />
        ))}
      </div>
    </div>
  )
}
