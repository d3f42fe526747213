/**
 * Joins the given class names with spaces, leaving out empty and falsy ones.
 */
export const classNames = (...parts: (string | false | null | undefined)[]) => parts.filter(Boolean).join(' ')
