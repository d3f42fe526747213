/** Tells at the top of a form what its answers are for. */
export const FormIntro = ({ children }: { children: string }) => (
  <p className="mb-20 font-body text-13 text-ink-faint leading-[1.7]">{children}</p>
)
