import { Component, type ReactNode } from 'react'

/** Keeps a card that can't be drawn from taking the conversation with it. */
export class CardGuard extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false }

  static getDerivedStateFromError() {
    return { hasFailed: true }
  }

  override componentDidCatch(error: unknown) {
    // The error reports listen on the window.
    reportError(error)
  }

  override render() {
    return this.state.hasFailed ? <CardNotice>这张卡片暂时看不了</CardNotice> : this.props.children
  }
}

export const CardNotice = ({ title, children }: { title?: string; children: ReactNode }) => (
  <div className="rounded-12 border border-hair px-14 py-10 font-chat text-13 text-ink-faint">
    {title && <p className="mb-2 text-14 text-ink">{title}</p>}
    {children}
  </div>
)
