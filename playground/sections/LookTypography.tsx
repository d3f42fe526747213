import { Typography } from '@/ui/Typography.tsx'
import { colorTokens } from '@/ui/tokens/colorTokens.ts'
import { type TypographyLevel, typographyTokens } from '@/ui/tokens/typographyTokens.ts'

const LEVELS = Object.keys(typographyTokens) as TypographyLevel[]

export const LookTypography = () => (
  <div className="flex flex-col gap-12">
    {LEVELS.map(level => (
      <div key={level} className="flex flex-col">
        <span className="font-ui text-11 text-ink-ghost">{level}</span>
        <Typography level={level}>塔维明途 · 直骨门 1990</Typography>
      </div>
    ))}
    <div className="grid grid-cols-4 gap-8">
      {Object.entries(colorTokens).map(([name, { hex }]) => (
        <div key={name} className="flex flex-col gap-4 font-ui text-10 text-ink-faint">
          <div className="h-32 rounded-8 border border-hair" style={{ background: hex }} />
          {name}
        </div>
      ))}
    </div>
  </div>
)
