/*
 * Lays out buttons, cards, bubbles, fields and option rows to compare their looks. The buttons and
 * cards are real components, while the rest are plain elements wearing classes from the recipes.
 * Arguments of the recipes set states such as chosen or focused, so these show without anyone
 * touching them. The only state kept here is the count of taps.
 */
import { useState } from 'react'
import { Button } from '@/ui/Button.tsx'
import {
  type ButtonSize,
  type ButtonVariant,
  bubbleClass,
  cellInputClass,
  inputClass,
  optionCardClass,
  optionRowClass,
  segmentedItemClass,
  segmentedTrackClass,
  settingCellClass,
} from '@/ui/classRecipes.ts'
import { PaperCard } from '@/ui/PaperCard.tsx'

/**
 * The type catches a misspelt variant but not a forgotten one: a new variant shows up only once it
 * is added here. The same list fills the row of disabled buttons.
 */
const VARIANTS: ButtonVariant[] = ['primary', 'capsule', 'danger', 'immersive', 'secondary', 'ritual']
/**
 * One row for each size, with a button for each variant: three by six makes 18. The disabled row
 * passes no size and so shows what Button does without one.
 */
const SIZES: ButtonSize[] = ['base', 'tall', 'hero']

export function LookButtons() {
  // Live and disabled buttons share this count, so it shows both that a tap arrives and that a
  // disabled button adds nothing. The pressed button has no handler and never counts.
  const [taps, setTaps] = useState(0)
  // Adds to the latest count and not to the one last rendered, so two quick taps make 2.
  const tap = () => setTaps(count => count + 1)
  return (
    <div className="flex flex-col gap-16">
      {SIZES.map(size => (
        <div key={size} className="flex flex-wrap gap-8">
          {VARIANTS.map(variant => (
            <Button key={variant} variant={variant} size={size} onClick={tap}>
              问问师兄
            </Button>
          ))}
        </div>
      ))}
      <div className="flex flex-wrap gap-8">
        {VARIANTS.map(variant => (
          <Button key={variant} variant={variant} disabled onClick={tap}>
            不可用
          </Button>
        ))}
        <Button variant="primary" pressed>
          按下
        </Button>
      </div>
      <span className="font-ui text-12 text-ink-faint">点了 {taps} 次</span>

      <PaperCard>平放的纸卡</PaperCard>
      <PaperCard elevated>浮起的纸卡</PaperCard>

      <div className="flex flex-col items-start gap-8">
        <div className={bubbleClass('shixiong')}>先看卦象，再看动爻。</div>
        <div className={bubbleClass('me', { className: 'self-end' })}>好，听师兄的</div>
        <div className={bubbleClass('sys', { className: 'self-center' })}>今天 09:30</div>
      </div>

      <div className={segmentedTrackClass()}>
        <div className={segmentedItemClass(true)}>公历</div>
        <div className={segmentedItemClass(false)}>农历</div>
      </div>

      <input className={inputClass()} placeholder="怎么称呼" />
      <input className={inputClass({ focused: true })} defaultValue="林知夏" />
      <div className="flex gap-8">
        <input className={cellInputClass({ align: 'left' })} placeholder="姓名" />
        <input className={cellInputClass({ emphasis: true })} defaultValue="1990" />
      </div>

      <div className={optionCardClass(true)}>选中的选项</div>
      <div className={optionCardClass(false, true)}>推荐的选项</div>
      <div className={optionCardClass()}>普通选项</div>
      <div className={optionRowClass(true)}>选中的一行</div>
      <div className={optionRowClass()}>普通的一行</div>

      <div>
        <div className={settingCellClass()}>
          <span>昵称</span>
          <span className="text-ink-faint">林知夏</span>
        </div>
        <div className={settingCellClass(false, true)}>
          <span>版本</span>
          <span className="text-ink-faint">0.1.0</span>
        </div>
      </div>
    </div>
  )
}
