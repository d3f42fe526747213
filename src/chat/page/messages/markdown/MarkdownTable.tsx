import { InlineMarkdown } from './InlineMarkdown.tsx'
import type { MarkdownBlock } from './MarkdownBlock.ts'

const MIN_COLUMN_WIDTH = 84

interface MarkdownTableProps {
  table: Extract<MarkdownBlock, { type: 'table' }>
}

/** Rows may have fewer cells than others: every row is drawn with as many as the longest has. */
export function MarkdownTable({ table: { headers, rows } }: MarkdownTableProps) {
  const columns = Math.max(...[headers, ...rows].map(row => row.length))
  return (
    <div className="tavik-scrollbar-x-overlay rounded-8 border border-hair text-[0.875em] leading-[1.5]">
      <table
        className="w-full table-fixed text-left"
        style={{ minWidth: `calc(${columns * MIN_COLUMN_WIDTH} * var(--spacing))` }}
      >
        <thead className="bg-paper-2 font-semibold">
          <TableRow cells={headers} columns={columns} />
        </thead>
        <tbody>
          {rows.map((row, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the place of a row is its identity
            <TableRow key={index} cells={row} columns={columns} />
          ))}
        </tbody>
      </table>
    </div>
  )
}

const TableRow = ({ cells, columns }: { cells: readonly string[]; columns: number }) => (
  <tr className="[&:not(:first-child)]:border-hair [&:not(:first-child)]:border-t">
    {Array.from({ length: columns }, (_, column) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the place of a cell is its identity
      <td key={column} className="break-words px-10 py-6 align-top">
        <InlineMarkdown text={cells[column] ?? ''} />
      </td>
    ))}
  </tr>
)
