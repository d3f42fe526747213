/** Nothing after the last page, whose cursor is missing or empty. */
export const nextCursorOf = ({ nextCursor }: { nextCursor?: string | null }) => nextCursor || undefined
