export interface LinkOpener {
  open(url: string): Promise<void>
}

/** Opens a foreign page outside the app; it gets no hold on ours. */
export const linkOpener: LinkOpener = {
  async open(url) {
    window.open(url, '_blank', 'noopener,noreferrer')
  },
}
