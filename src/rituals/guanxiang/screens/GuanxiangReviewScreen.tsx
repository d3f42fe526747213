/*
 * Shows the collected photos and the facts entered with them for a last look, all read from the
 * capture store. Nothing is changed here; going on only reports { confirmed: true }.
 */
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { PhotoFrame } from '../photos/PhotoFrame.tsx'
import { GuanxiangScreenLayout } from './GuanxiangScreenLayout.tsx'
import type { GuanxiangStepProps } from './GuanxiangStepProps.ts'

const SEX_NAMES = { male: '男', female: '女' }

/** All photos once more. */
export function GuanxiangReviewScreen({ onNext }: GuanxiangStepProps) {
  const items = useGuanxiangCaptureStore(capture => capture.items)
  const { sex, actualAge } = useGuanxiangCaptureStore(capture => capture.analysisContext)
  // Facts that weren't given drop out before the joining: a man of 35 reads '照片已收齐 · 男 · 35 岁',
  // and without an age, as with palms, '照片已收齐 · 男' is left.
  const facts = ['照片已收齐', sex && SEX_NAMES[sex], actualAge && `${actualAge} 岁`].filter(Boolean)

  return (
    <GuanxiangScreenLayout
      title="核对"
      text={`${facts.join(' · ')}。核对无误即可生成。`}
      next={{ label: '下一步', onClick: () => onNext({ confirmed: true }) }}
    >
      <div className="flex flex-wrap justify-center gap-[5%]">
        {items.map(({ slot, side, label, localUri, status }) => (
          <figure key={slot + side} className="w-[30%]">
            <PhotoFrame uri={localUri}>{status === 'accepted' && '已就绪'}</PhotoFrame>
            <figcaption className="mt-8 text-center font-ui text-12 text-ink-faint">{label}</figcaption>
          </figure>
        ))}
      </div>
    </GuanxiangScreenLayout>
  )
}
