/**
 * Returns a reference to a custom property, so the stylesheet decides the colour.
 */
export const placeholderInkColor = () => 'var(--ink-ghost)'
