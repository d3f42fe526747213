/*
 * Shows the sheet in which a reader writes a question about a report, sees and removes those noted
 * so far, or goes on to the chat. It owns neither questions nor draft: both come in as props and
 * edits go out through callbacks, so the display changes when the owner passes new values. A full
 * basket puts a hint in place of the field and takes away the button for noting, while the way to
 * the chat stays open.
 */
import { useState } from 'react'
import {
  type FollowupBasket,
  followupCounterLabel,
  isFollowupBasketFull,
} from '@/chat/engine/followups/followupBasket.ts'
import { classNames } from '@/ui/classNames.ts'
import { TextField } from '@/ui/fields/TextField.tsx'
import { Icon } from '@/ui/Icon.tsx'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * Serves both as the limit given to the field and as the total in the counter below it, so the two
 * can't drift apart.
 */
const ASK_INPUT_MAX_LENGTH = 70

interface ReportAskSheetProps {
  visible: boolean
  basket: FollowupBasket
  draft: string
  onDraftChange: (text: string) => void
  /**
   * Called by the button, which is disabled for a blank draft, and by the field's confirm, which
   * isn't held back here. The handler therefore has to cope with a blank draft.
   */
  onAddToBasket: () => void
  /**
   * Takes the position counted from 0, because equal questions couldn't be told apart by their
   * text. The row labelled 2 calls it with 1.
   */
  onRemove: (index: number) => void
  onGoAsk: () => void
  onClose: () => void
}

const tid = (part: string) => testIdProps(`report.ask.sheet.${part}`)

export function ReportAskSheet({
  visible,
  basket,
  draft,
  onDraftChange,
  onAddToBasket,
  onRemove,
  onGoAsk,
  onClose,
}: ReportAskSheetProps) {
  // Nothing here clears the draft when the basket is full: the text stays with the owner while the
  // field is hidden, and shows again once a question is removed.
  const isFull = isFollowupBasketFull(basket)
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      layerClassName="[--mask:rgba(28,24,18,0.45)]"
      testIdPrefix="report.ask"
      maskTestId="report.ask.sheet.mask"
      className="px-20 pt-8 pb-[calc(env(safe-area-inset-bottom,0px)+1rem)] font-body"
    >
      <header className="flex h-44 items-center justify-center">
        <h2 className="font-brush text-20 text-ink">问老师</h2>
        <button
          type="button"
          aria-label="关闭"
          className="absolute right-10 flex size-44 items-center justify-center"
          onClick={onClose}
          {...tid('close')}
        >
          <Icon name="close" size={18} color="ink-faint" />
        </button>
      </header>

      {basket.length > 0 && <Questions basket={basket} onRemove={onRemove} />}
      {isFull ? (
        <p className="mt-14 text-14 text-ink-faint" {...tid('full-hint')}>
          先把这几个问完，再记新的。
        </p>
      ) : (
        <QuestionField draft={draft} onDraftChange={onDraftChange} onConfirm={onAddToBasket} />
      )}

      <div className="mt-16 flex gap-12">
        <button
          type="button"
          className="tv-button-primary h-46 min-w-0 flex-1 rounded-btn text-15 active:scale-97"
          onClick={onGoAsk}
          {...tid('go')}
        >
          去问老师
        </button>
        {!isFull && (
          <button
            type="button"
            disabled={!draft.trim()}
            className="h-46 min-w-0 flex-1 rounded-btn border border-hair text-15 text-ink active:enabled:scale-97 disabled:opacity-45"
            onClick={onAddToBasket}
            {...tid('jot')}
          >
            记下，继续读
          </button>
        )}
      </div>
    </BottomSheet>
  )
}

/**
 * Rendered for a basket that isn't empty. The rows hold no state of their own, which makes the
 * index good enough as a key: when the second of three is removed, the third is simply drawn under
 * key 1 with its new number.
 */
const Questions = ({ basket, onRemove }: Pick<ReportAskSheetProps, 'basket' | 'onRemove'>) => (
  <section className="mt-4">
    <p className="text-12 text-ink-faint tabular-nums">{followupCounterLabel(basket)}</p>
    <ol className="mt-4">
      {basket.map((question, index) => (
        <li
          // biome-ignore lint/suspicious/noArrayIndexKey: the same question may stand there twice
          key={index}
          className="flex items-start gap-10 border-hair-soft border-b py-10"
          {...tid('item')}
        >
          <span className="mt-2 flex size-18 shrink-0 items-center justify-center rounded-4 bg-cinnabar font-ui text-11 text-on-fill leading-none">
            {index + 1}
          </span>
          <span className="min-w-0 flex-1 break-words text-15 text-ink leading-[1.5]">{question}</span>
          <button
            type="button"
            aria-label={`删去问题 ${index + 1}`}
            className="tap-area relative mt-3 shrink-0"
            onClick={() => onRemove(index)}
            {...tid('remove')}
          >
            <Icon name="close" size={16} color="ink-ghost" className="block" />
          </button>
        </li>
      ))}
    </ol>
  </section>
)

interface QuestionFieldProps {
  draft: string
  onDraftChange: (text: string) => void
  onConfirm: () => void
}

function QuestionField({ draft, onDraftChange, onConfirm }: QuestionFieldProps) {
  // A click anywhere in the box, its padding included, asks for focus through `focusRequest`. The
  // blur has to reset this, or else the next click would set true to true, nothing would render
  // and the field would stay unfocused.
  const [isFocusWanted, setFocusWanted] = useState(false)
  // Counts code points, not UTF-16 units: a character with an emoji after it gives 2, where
  // `draft.length` would give 3. The counter turns red at 70 itself, when the limit is reached,
  // and is absent for an empty draft.
  const length = Array.from(draft).length
  return (
    <>
      <div
        role="none"
        className="mt-14 cursor-text rounded-field border border-hair bg-paper-card px-12 py-11"
        onClick={() => setFocusWanted(true)}
      >
        <TextField
          multiline
          value={draft}
          onInput={onDraftChange}
          onConfirm={onConfirm}
          onBlur={() => setFocusWanted(false)}
          focusRequest={isFocusWanted}
          placeholder="想问岑老师什么？（选填）"
          maxLength={ASK_INPUT_MAX_LENGTH}
          maxHeight={110}
          className="min-h-44 text-15 leading-[1.5]"
          testId="report.ask.sheet.input"
        />
      </div>
      {draft && (
        <p
          className={classNames(
            'mt-4 text-right font-ui text-12 tabular-nums',
            length >= ASK_INPUT_MAX_LENGTH ? 'text-cinnabar' : 'text-ink-ghost',
          )}
          {...tid('count')}
        >
          {length}/{ASK_INPUT_MAX_LENGTH}
        </p>
      )}
    </>
  )
}
