/** Running text, set like a book: full lines, each paragraph indented by two characters. */
export const ProParagraphs = ({ arr }: { arr: readonly string[] }) => (
  <div>
    {arr.map((text, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a text may come twice
      <p key={index} className="tv-prose indent-[2em] text-16 leading-[1.85]">
        {text}
      </p>
    ))}
  </div>
)
