import { Component, type ReactNode } from 'react'

interface Props {
  /** Takes the place of what can't be drawn. */
  fallback: ReactNode
  children: ReactNode
}

/** Keeps a part of the screen that fails from taking the rest with it. */
export class ErrorGuard extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false }

  static getDerivedStateFromError() {
    return { hasFailed: true }
  }

  override componentDidCatch(error: unknown) {
    // The error reports listen on the window.
    reportError(error)
  }

  override render() {
    return this.state.hasFailed ? this.props.fallback : this.props.children
  }
}
