/** What is wrong with the field above. One line is always kept free, so that nothing jumps when it comes or goes. */
export const FormMessages = ({ of: messages }: { of: readonly (string | false | undefined)[] }) => (
  <div className="min-h-36 pt-5 pb-13 font-ui text-12 text-cinnabar leading-[1.5]" aria-live="polite">
    {messages.map(message => message && <p key={message}>{message}</p>)}
  </div>
)
