import type { ReactNode } from 'react'

interface FormMessagesProps {
  of: readonly (string | false | undefined)[]
  children?: ReactNode
}

/** What is wrong with the field above. One line is always kept free, so that nothing jumps when it comes or goes. */
export const FormMessages = ({ of: messages, children }: FormMessagesProps) => (
  <div
    className="min-h-36 pt-5 pb-13 font-ui text-12 text-cinnabar leading-[1.5] in-[.tv-subject-dark]:text-cinnabar-2"
    aria-live="polite"
  >
    {messages.map(message => message && <p key={message}>{message}</p>)}
    {children}
  </div>
)
