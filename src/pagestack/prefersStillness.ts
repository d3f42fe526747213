/** Whether the user has asked the system for less motion. Asked anew each time: the setting can change. */
export const prefersStillness = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/** For the browser's own way to a place. */
export const scrollBehavior = (): ScrollBehavior => (prefersStillness() ? 'instant' : 'smooth')
