export interface LegalCard {
  scene: string
  cells: string[]
}

export type LegalBlock =
  | { kind: 'title'; text: string }
  /** Lines joined by line feeds. */
  | { kind: 'para'; text: string }
  /** A table, one card a row. The labels belong to the cells of the same position. */
  | { kind: 'cards'; labels: string[]; cards: LegalCard[] }

/** Reads titles ("## …"), paragraphs and tables ("| …"). Any other mark is plain text. */
export function parseLegalDocument(text: string): LegalBlock[] {
  const blocks: LegalBlock[] = []
  let paragraph: string[] = []
  let table: string[][] = []

  function closeParagraph() {
    if (paragraph.length > 0) blocks.push({ kind: 'para', text: paragraph.join('\n') })
    paragraph = []
  }
  function closeTable() {
    const [header, ...rows] = table.filter(row => !isSeparator(row))
    if (header && rows.length > 0)
      blocks.push({
        kind: 'cards',
        labels: header.slice(1),
        cards: rows.map(([scene = '', ...cells]) => ({ scene, cells })),
      })
    table = []
  }

  for (const line of text.split('\n')) {
    if (line.trimStart().startsWith('|')) {
      closeParagraph()
      table.push(cellsOf(line))
      continue
    }
    closeTable()
    if (line.startsWith('## ')) {
      closeParagraph()
      blocks.push({ kind: 'title', text: line.slice(3).trim() })
    } else if (line.trim()) {
      paragraph.push(line)
    } else {
      closeParagraph()
    }
  }
  closeParagraph()
  closeTable()
  return blocks
}

function cellsOf(line: string): string[] {
  const cells = line.split('|').map(cell => cell.trim())
  return cells.slice(cells[0] ? 0 : 1, cells.at(-1) ? undefined : -1)
}

const isSeparator = (row: string[]) => row.every(cell => /^:?-{3,}:?$/.test(cell))
