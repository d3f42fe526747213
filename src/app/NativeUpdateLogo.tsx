import { BRAND_LOGO_SVG } from '@/ui/brand/brandLogoSvg.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

const LOGO = svgDataUri(BRAND_LOGO_SVG)

/** Drawn from the app's own code: an update may be due where no picture can be loaded. */
export const NativeUpdateLogo = ({ className }: { className: string }) => (
  <img
    {...testIdProps('native-update.logo')}
    className={noMenuImageClass(`shrink-0 ${className}`)}
    src={LOGO}
    alt=""
  />
)
