import type { ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'
import { startAfter } from '../../kit/startAfter.ts'
import { ZeshiPhaseHeading, ZeshiPhaseRule } from './phaseTexts.tsx'

/** Days that clash with the user's animal are left out. */
export const ZeshiZodiacPhase = ({ hasBirth, sx }: ZeshiResult) => (
  <>
    <ZeshiPhaseHeading serial="工 序 三" title={hasBirth ? '对 属 相' : '按 通 书'} />
    <div
      className="zs-card-in zs-breathe flex size-80 items-center justify-center rounded-full border-[1.5px] border-[rgba(209,91,69,.84)] font-brush text-36 text-[#f0c1a5] leading-none"
      style={startAfter(0.3)}
    >
      {(hasBirth && sx) || '通'}
    </div>
    <ZeshiPhaseRule after={1.1}>{hasBirth ? '刑 冲 破 害 厌 · 避' : '通 书 择 吉'}</ZeshiPhaseRule>
  </>
)
