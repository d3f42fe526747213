/** In px; the design's own width where the window doesn't know. */
export const viewportWidth = () => window.innerWidth || 375
