/** Names with more letters are written smaller. */
export const LONG_NAME = 12

/** Each Chinese character has a tile of its own; a name without any stands in one. */
export function confirmNameTiles(name: string): string[] {
  const characters = name.match(/[\u3400-\u9fff]/g)
  return characters ?? [name.trim() || '无名']
}
