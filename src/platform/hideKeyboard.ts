/** The phone's keyboard belongs to the text field that has the focus. */
export function hideKeyboard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}
