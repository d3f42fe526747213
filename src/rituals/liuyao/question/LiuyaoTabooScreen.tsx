/*
 * Lists the rules for asking and waits for one tap to go on. Two fixed tables feed the same Row
 * component, one with a badge of its own for each rule and one with a shared badge. The list
 * scrolls in its own area while the button stays outside it, so the user can confirm without
 * reading to the end. The screen keeps no state.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualBottomButton } from '../../kit/RitualBottomButton.tsx'
import { RitualScreenColumn } from '../../kit/RitualScreenColumn.tsx'

/**
 * Badge, heading and text, in this order. The badge is also the React key, so no two rows may
 * share one. As const keeps the rows as tuples of three, which lets the destructuring below yield
 * plain strings.
 */
const TABOO_MUSTS = [
  ['诚', '心要诚', '静心去杂念，专注真问题'],
  ['专', '念要专', '一卦一问，只问一件事'],
  ['正', '事要正', '不占投机赌博、邪僻之事'],
] as const

/**
 * Heading and text only, since the screen gives these rows the same badge; here the heading is the
 * key and must be unique.
 */
const TABOO_AVOIDS = [
  ['不反复', '同事半月内不重复占'],
  ['不代问', '只为自己与相关之人'],
  ['不躁扰', '心绪不宁时不起卦'],
  ['不秽境', '择洁净安宁之处'],
] as const

/** 问卦须知: how to ask, before anything is asked. */
export const LiuyaoTabooScreen = ({ onConfirm }: { onConfirm: () => void }) => (
  <RitualScreenColumn className="animate-mask-in">
    <div className="pointer-events-none absolute inset-x-0 top-0 h-320 bg-[radial-gradient(60%_60%_at_50%_20%,rgba(231,170,98,.16),transparent)]" />
    <div
      // Ends above the button, so that this covers nothing.
      className="relative safe-mt-exit mb-158 min-h-0 flex-1 overflow-y-auto overscroll-contain px-(--tv-ritual-page-x) pt-[4px] pb-20 [mask-image:linear-gradient(#000_calc(100%-1.5rem),transparent)] [@media(max-height:620px)]:mb-102"
      {...testIdProps('chat.liuyao.taboo')}
    >
      <p className="text-center font-body text-13 text-ink-faint tracking-[0.3em]">问卦须知</p>
      <h1 className="mt-6 text-center font-brush text-38 text-ink leading-[1.3] tracking-[0.16em]">
        诚敬静信
      </h1>
      <div className="mx-auto max-w-316">
        <SectionLabel>三要 · 当如此</SectionLabel>
        {TABOO_MUSTS.map(([badge, heading, text]) => (
          <Row
            key={badge}
            badge={badge}
            badgeClass="bg-cinnabar text-on-fill"
            heading={heading}
            text={text}
            testId="chat.liuyao.taboo-main"
          />
        ))}
        <SectionLabel>四不要 · 当避之</SectionLabel>
        {TABOO_AVOIDS.map(([heading, text]) => (
          <Row
            key={heading}
            badge="忌"
            badgeClass="border border-ink-ghost text-ink-soft"
            heading={heading}
            text={text}
            testId="chat.liuyao.taboo-warn"
          />
        ))}
      </div>
    </div>
    <RitualBottomButton onClick={onConfirm} testId="chat.liuyao.taboo-submit">
      知道了·问事
    </RitualBottomButton>
  </RitualScreenColumn>
)

/**
 * Defined below the screen that uses it, which works because the name is read only when the screen
 * renders, after the whole module has run.
 */
const SectionLabel = ({ children }: { children: string }) => (
  <h2 className="mt-16 mb-4 font-body text-13 text-amber-warm tracking-[0.14em]">{children}</h2>
)

interface RowProps {
  badge: string
  /**
   * Carries the colours and border of the badge; its size and shape are set in Row.
   */
  badgeClass: string
  heading: string
  text: string
  /**
   * Shared by the rows of one group, so a lookup finds three elements for the musts and four for
   * the avoids.
   */
  testId: string
}

/**
 * The badge may not shrink, or a long text would squeeze the circle into an oval; min-w-0 lets the
 * text wrap in the width that is left.
 */
const Row = ({ badge, badgeClass, heading, text, testId }: RowProps) => (
  <div className="flex items-center gap-14 border-hair border-t py-8" {...testIdProps(testId)}>
    <span
      className={`flex size-30 shrink-0 items-center justify-center rounded-full font-brush text-15 leading-none ${badgeClass}`}
    >
      {badge}
    </span>
    <div className="min-w-0">
      <h3 className="font-body text-16 text-ink leading-[1.4]">{heading}</h3>
      <p className="font-body text-13 text-ink-soft leading-[1.6]">{text}</p>
    </div>
  </div>
)
