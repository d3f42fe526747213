import { Icon } from '@/ui/Icon.tsx'
import { ART_ICON_NAMES } from '@/ui/icons/artIcons.ts'
import type { IconName } from '@/ui/icons/iconName.ts'
import { iconRegistry, type LineIconName } from '@/ui/icons/iconRegistry.ts'
import { taijiIconDataUri } from '@/ui/icons/taijiIconDataUri.ts'

const LINE_ICON_NAMES = Object.keys(iconRegistry) as LineIconName[]
const SIZES = [18, 24, 64]

const IconSample = ({ name }: { name: IconName }) => (
  <div className="flex w-[132px] flex-col items-center gap-4 rounded-card border border-hair bg-paper-card py-8">
    <div className="flex items-center gap-8">
      {SIZES.map(size => (
        <Icon key={size} name={name} size={size} />
      ))}
    </div>
    <span className="font-ui text-11 text-ink-faint">{name}</span>
  </div>
)

export const LookIcons = () => (
  <div className="flex flex-wrap gap-8">
    {[...ART_ICON_NAMES, ...LINE_ICON_NAMES].map(name => (
      <IconSample key={name} name={name} />
    ))}
    <img src={taijiIconDataUri()} alt="taiji" className="size-[64px]" />
    <img src={taijiIconDataUri({ accent: true })} alt="taiji, accent" className="size-[64px]" />
  </div>
)
