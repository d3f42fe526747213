/** A brush stroke that closes almost to a circle. */
export function Spinner({ className }: { className: string }) {
  // The arc runs from the top of the circle (12, 2.5) to its right edge (21.5, 12), a quarter turn
  // over a faint full ring. Both take the colour of the text around them.
  return (
    <span className={className}>
      <svg
        className="size-full animate-spin [animation-duration:1.2s]"
        viewBox="0 0 24 24"
        aria-hidden="true"
      >
        <circle
          cx="12"
          cy="12"
          r="9.5"
          fill="none"
          stroke="currentColor"
          strokeOpacity="0.2"
          strokeWidth="1.5"
        />
        <path
          d="M12 2.5a9.5 9.5 0 0 1 9.5 9.5"
          fill="none"
          stroke="currentColor"
          strokeLinecap="round"
          strokeWidth="2"
        />
      </svg>
    </span>
  )
}
