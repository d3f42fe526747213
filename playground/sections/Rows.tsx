import { useState } from 'react'
import type { Gender } from '@/shared/Subject.ts'
import { Avatar } from '@/ui/Avatar.tsx'
import { GenderSegmentedControl } from '@/ui/fields/GenderSegmentedControl.tsx'
import { SegmentedControl } from '@/ui/fields/SegmentedControl.tsx'
import { UnderlineTabs } from '@/ui/frame/UnderlineTabs.tsx'
import { Icon } from '@/ui/Icon.tsx'
import { ListRow } from '@/ui/ListRow.tsx'
import { InfoTip } from '@/ui/layers/InfoTip.tsx'
import { MemberTierBadge } from '@/ui/MemberTierBadge.tsx'
import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { Example } from '../Example.tsx'

const LAYERS = [
  { key: 'brief', label: '速览' },
  { key: 'full', label: '完整' },
] as const

/** The rows of settings and forms, with their badges and switches, and the busy emblem. */
export function Rows() {
  const [layer, setLayer] = useState<'brief' | 'full'>('brief')
  const [gender, setGender] = useState<Gender | ''>('')
  return (
    <div className="flex flex-col gap-24">
      <Example label="segmented control: light · nothing selected, dark">
        <SegmentedControl options={LAYERS} value={layer} onChange={setLayer} />
        <div className="rounded-card bg-lacquer p-16">
          <GenderSegmentedControl value={gender} onChange={setGender} tone="dark" />
        </div>
      </Example>
      <Example label="tabs of a list">
        <UnderlineTabs options={LAYERS} value={layer} onChange={setLayer} tid="playground.layer" />
      </Example>
      <Example label="list rows">
        <div>
          <ListRow label="称呼" value="阿岑" />
          <ListRow label="生辰" value="  " placeholder="未填写" />
          <ListRow label="当前命主" value="自己" emphasis="cinnabar" />
          <ListRow label="手机号" subtitle="用于登录与找回" value="138****6620" chevron={false} />
          <ListRow
            leading={<Avatar size={32} gender="female" />}
            label="母亲"
            value="一九六二年三月十四日 卯时 · 杭州"
          />
          <ListRow
            label="订阅"
            trailing={<MemberTierBadge tier="pro" />}
            leading={<Icon name="coin" size={20} color="ink-soft" />}
            lastInGroup
          />
        </div>
      </Example>
      <Example label="member tiers">
        <div className="flex items-center">
          {(['free', 'basic', 'plus', 'pro'] as const).map(tier => (
            <MemberTierBadge key={tier} tier={tier} />
          ))}
        </div>
      </Example>
      <Example label="explanations">
        <div className="flex items-center justify-between">
          <InfoTip lines={['在三庭之后，靠左。']} align="left" tid="kit.info.left" />
          <span className="rounded-full bg-lacquer p-8">
            <InfoTip lines={['第一段。', '第二段。']} tone="light" tid="kit.info.right" />
          </span>
        </div>
      </Example>
      <Example label="busy emblem: still · accent · turning">
        <div className="flex items-center gap-16">
          <TaijiSpinner />
          <TaijiSpinner size={46} accent />
          <TaijiSpinner size={46} spinSeconds={2.5} />
        </div>
      </Example>
    </div>
  )
}
