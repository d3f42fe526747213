import { AiLabelPill } from '@/reports/kit/AiLabelPill.tsx'

/** What stands under every report. */
export const ProClosing = () => (
  <footer className="mt-64">
    <p className="border-hair border-t pt-20 text-center font-brush text-13 text-ink-soft">
      鹤 石 道 馆 · 栖 岩 解 象
    </p>
    <div className="mt-24 mb-14 rounded-8 border border-hair-soft bg-paper-bright/70 px-16 py-14 text-12 text-ink-soft leading-[1.8]">
      <div className="flex select-none items-center gap-8 text-ink-faint">
        免 责 声 明
        <span className="h-px flex-1 bg-linear-to-r from-hair to-transparent" />
      </div>
      <p className="tv-prose mt-6">
        本报告为传统民俗文化研究与自我观照之用，非宿命论断，亦不构成医疗、投资、婚恋等专业建议。
      </p>
      <p className="mt-8 select-none text-center font-brush text-ink">命由心造 · 运随念转 · 明理笃行</p>
    </div>
    <AiLabelPill tid="mingshu.ai-notice" />
  </footer>
)
