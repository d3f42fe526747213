/** A line under a field that says what is wrong with it. */
export const FormMessage = ({ children }: { children?: string | false }) =>
  children ? (
    <p role="alert" className="font-ui text-12 text-cinnabar leading-[1.5]">
      {children}
    </p>
  ) : null
