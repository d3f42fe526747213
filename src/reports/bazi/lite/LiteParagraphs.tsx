export const LiteParagraphs = ({ texts }: { texts: readonly string[] }) => (
  <div className="flex flex-col gap-10">
    {texts.map((text, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a text may come twice
      <p key={index} className="tv-prose font-body text-15 text-ink leading-[1.85]">
        {text}
      </p>
    ))}
  </div>
)
