/**
 * Spread into an element, it makes that findable by `data-testid`.
 */
export const testIdProps = (id: string) => ({ 'data-testid': id })
