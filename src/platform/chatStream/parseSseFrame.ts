/** One event of a stream of server-sent events. */
export interface SseFrame {
  data: string
  event?: string
  id?: string
}

/** Reads the text between two blank lines; one without data is no event. */
export function parseSseFrame(block: string): SseFrame | null {
  const data: string[] = []
  let event = ''
  let id = ''
  for (const line of block.split('\n')) {
    const [, name, value = ''] = /^([^:]*)(?:: ?(.*))?$/s.exec(line.replace(/\r$/, '')) ?? []
    if (name === 'data') data.push(value)
    else if (name === 'event') event = value
    else if (name === 'id') id = value
  }
  if (data.length === 0) return null
  return { data: data.join('\n'), ...(event && { event }), ...(id && { id }) }
}
