/** The room that the system's own buttons take at the top of a page: none in this build. */
export const readCapsuleMetrics = () => ({
  isWeapp: false,
  topPx: 0,
  capsule: null,
  windowWidth: 375,
})
