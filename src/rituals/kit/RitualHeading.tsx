import { Phrases } from '@/ui/Phrases.tsx'

/** Small spaced letters above a title in brush. */
export const RitualHeading = ({ eyebrow, title }: { eyebrow: string; title: string }) => (
  <div className="text-center">
    <p className="font-body text-12 text-ink-faint tracking-[0.24em]">{eyebrow}</p>
    <h1 className="mt-12 text-balance font-brush text-26 text-ink leading-[1.4] tracking-[1px]">
      <Phrases>{title}</Phrases>
    </h1>
  </div>
)
