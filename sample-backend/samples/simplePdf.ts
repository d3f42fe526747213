/** The smallest PDF that viewers open: one page with one line of Latin text. */
export function simplePdf(line: string): Uint8Array {
  // Parentheses delimit a PDF string and a backslash starts an escape, so they are dropped from
  // the line.
  const text = `BT /F1 18 Tf 72 720 Td (${line.replace(/[()\\]/g, '')}) Tj ET`
  // An object's number is its position plus one, and references such as 4 0 R rely on it; keep the
  // order. Length counts characters, which equals bytes only for ASCII text.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ]
  let body = '%PDF-1.4\n'
  // The offset is read before the object is appended. The first is 9, the length of the header
  // line, written as 0000000009.
  const offsets = objects.map((object, i) => {
    const offset = body.length
    body += `${i + 1} 0 obj\n${object}\nendobj\n`
    return String(offset).padStart(10, '0')
  })
  // Each entry must be exactly 20 bytes, hence the space before the line break.
  const table = offsets.map(offset => `${offset} 00000 n \n`).join('')
  // Counts the free entry 0 as well: five objects give 6.
  const size = objects.length + 1
  // body.length is evaluated before the append, so it is the offset of xref, as startxref
  // requires.
  body += `xref\n0 ${size}\n0000000000 65535 f \n${table}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`
  return new TextEncoder().encode(body)
}
