/*
 * Shows the chat's tools panel, already open, with four, eight and nine tools. Each example has a
 * panel state of its own, which the toggle and the tools share.
 */
import { useEffect, useState } from 'react'
import { ToolsPanel } from '@/chat/page/composer/ToolsPanel.tsx'
import { ToolsToggle } from '@/chat/page/composer/ToolsToggle.tsx'
import { createComposerPanel } from '@/chat/page/controller/composerPanel/createComposerPanel.ts'
import { kvStore } from '@/platform/kvStore.ts'
import { notifier } from '@/platform/notifier.ts'
import { clock } from '@/shared/clock.ts'
import { Example } from '../Example.tsx'

const ICONS = ['image', 'eye', 'gift', 'calendar-check', 'heart', 'coins', 'report', 'ticket', 'camera']

/**
 * The examples cut their tools from the front of this list, so a count above its nine entries
 * would still show nine.
 */
const TOOLS = ICONS.map((icon, index) => ({
  id: icon,
  label: `工具 ${index + 1}`,
  icon,
  onClick: () => notifier.toast(icon),
}))

/** What the "+" of the chat opens, with more tools than it has today. */
export const ComposerTools = () => (
  <div className="flex flex-col gap-32">
    {[4, 8, 9].map(count => (
      <Example key={count} label={`${count} tools`}>
        <OpenPanel count={count} />
      </Example>
    ))}
  </div>
)

function OpenPanel({ count }: { count: number }) {
  // The initializer runs once per example; a panel made anew on each render would forget that it
  // was opened.
  const [panel] = useState(() => createComposerPanel({ clock, kvStore }))
  // Toggling opens a closed panel but shuts an open one, so the cleanup closes it: if the effect
  // runs again, the toggle opens it once more.
  useEffect(() => {
    panel.dispatch({ type: 'toggle-panel' })
    return () => panel.dispatch({ type: 'close-panel' })
  }, [panel])
  return (
    <div className="rounded-card border border-hair px-10">
      <ToolsToggle panel={panel} hint={{ isDue: true, markSeen() {} }} isHidden={false} />
      <ToolsPanel panel={panel} tools={TOOLS.slice(0, count)} />
    </div>
  )
}
