import './castMotion.css'

/** Light comes and goes around the letters. */
export const GlowingText = ({ children }: { children: string }) => (
  <span className="nc-glow" data-text={children}>
    {children}
  </span>
)
