const TYPE_BY_ENDING: Readonly<Record<string, string>> = {
  png: 'image/png',
  webp: 'image/webp',
  heic: 'image/heic',
}

/** Not every phone names the type of a picture; then the file's ending tells. */
export const photoContentType = (fileName: string, type = '') =>
  type || TYPE_BY_ENDING[/\.([^.]+)$/.exec(fileName.toLowerCase())?.[1] ?? ''] || 'image/jpeg'
