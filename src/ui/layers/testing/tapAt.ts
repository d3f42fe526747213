import { fireEvent, screen } from '@testing-library/react'

/** One tap, at a time and a place of its own: a test that runs fast would only know double taps. */
export function tapAt(
  name: string,
  { at, x = 100, detail = 1 }: { at: number; x?: number; detail?: number },
) {
  const target = screen.getByText(name)
  for (const type of ['mousedown', 'click']) {
    const event = new MouseEvent(type, { bubbles: true, cancelable: true, detail, clientX: x, clientY: 100 })
    Object.defineProperty(event, 'timeStamp', { value: at })
    fireEvent(target, event)
  }
}
