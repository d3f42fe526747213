import { useState } from 'react'
import { ChatTopBar } from '@/ui/frame/ChatTopBar.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { TabBar } from '@/ui/frame/TabBar.tsx'
import { Icon } from '@/ui/Icon.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { Screen } from '../Screen.tsx'

const goNowhere = () => {}

/** Headers above a list that grows at its end, and the tab bar over it. */
export function LookChrome() {
  const [rows, setRows] = useState(3)
  const [voiceOn, setVoiceOn] = useState(true)
  return (
    <Screen>
      <PageShell
        header={
          <>
            <ChatTopBar
              title="师兄"
              onMenu={goNowhere}
              voiceOn={voiceOn}
              onVoice={() => setVoiceOn(!voiceOn)}
              subtitle={<span className="font-ui text-9 text-ink-ghost">内容由 AI 生成</span>}
            />
            <SecondaryPageHeader title="赠送记录" onBack={goNowhere} right={<Icon name="more" size={20} />} />
            <SecondaryPageHeader title="没有返回" paddingTop={8} />
          </>
        }
        bodyClassName="p-16 pb-120"
        onBodyScrollToLower={rows < 40 ? () => setRows(rows + 3) : undefined}
        overlay={<TabBar active="home" />}
      >
        <div className="flex flex-col gap-12">
          {Array.from({ length: rows }, (_, index) => index + 1).map(row => (
            <PaperCard key={row}>第 {row} 行</PaperCard>
          ))}
        </div>
      </PageShell>
    </Screen>
  )
}
