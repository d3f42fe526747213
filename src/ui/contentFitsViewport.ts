export const PAGE_END_THRESHOLD_PX = 60

/** Whether the content leaves nothing to scroll for. A covered page measures nothing and gives null. */
export function contentFitsViewport(scroller: HTMLElement | null): boolean | null {
  if (!scroller || scroller.clientHeight === 0) return null
  return scroller.scrollHeight <= scroller.clientHeight + PAGE_END_THRESHOLD_PX
}

export const isAtPageEnd = ({ scrollTop, clientHeight, scrollHeight }: HTMLElement) =>
  scrollTop + clientHeight >= scrollHeight - PAGE_END_THRESHOLD_PX
