/** Keeps the room of what is still loading. */
export const PlaceholderTiles = ({ count }: { count: number }) =>
  Array.from({ length: count }, (_, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike
    <div key={index} className="animate-ink-pulse tv-glass-card rounded-12" />
  ))
