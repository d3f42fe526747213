/** The box of an open page, which is also what scrolls. */
export const pageContainer = (pageKey: string) =>
  document.querySelector<HTMLElement>(`[data-page-key="${pageKey}"]`)

/** The box of the page that holds `element`. */
export const pageContainerOf = (element: Element) => element.closest<HTMLElement>('[data-page-key]')
