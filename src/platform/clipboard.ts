/** Rejects when the browser refuses. */
export async function copyText(text: string): Promise<void> {
  // Missing on pages that weren't loaded securely, such as a test server in the local network.
  const clipboard: Clipboard | undefined = navigator.clipboard
  if (clipboard) return clipboard.writeText(text)
  if (!copyBySelection(text)) throw new Error('the text was not copied')
}

function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;opacity:0'
  document.body.append(field)
  field.select()
  const isCopied = document.execCommand('copy')
  field.remove()
  return isCopied
}
