/**
 * Hands a file to the browser's downloads. A file on another host must be sent as an attachment, else it takes the
 * app's place; a window of its own would save us from that, but browsers open one only right after a tap.
 */
export function downloadFile(url: string, filename: string) {
  const link = document.createElement('a')
  link.href = url
  link.download = filename
  link.hidden = true
  document.body.append(link)
  link.click()
  link.remove()
}
