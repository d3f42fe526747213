/*
 * Checks which texts a card face shows for its types and quantity, how scaled sizes are rounded,
 * and that the optional layers of a gift stay out until their props are given.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { GiftIllustration } from './GiftIllustration.tsx'
import { giftIllustrationSize } from './giftLook.ts'
import { ReportCardFace } from './ReportCardFace.tsx'
import { reportCardFaceSize } from './reportCardLook.ts'

afterEach(cleanup)

// The texts stand in document order, so the watermark comes first. The first and the last row
// leave `quantity` out and get the default of 1.
test.each<{ types: ReportType[]; quantity?: number; texts: string[] }>([
  { types: ['ceming'], texts: ['名', '解名卡', '塔维 · 报告卡'] },
  { types: ['bazi', 'hepan'], quantity: 1, texts: ['礼', '一份礼物', '塔维 · 报告卡'] },
  { types: ['bazi', 'hepan'], quantity: 5, texts: ['礼', '塔维 · 报告卡', '共 5 张', '2 类 · 长期有效'] },
  { types: ['bazi'], quantity: 3, texts: ['礼', '塔维 · 报告卡', '共 3 张', '长期有效'] },
  { types: [], texts: ['礼', '一份礼物', '塔维 · 报告卡'] },
])('$quantity cards of $types', ({ types, quantity, texts }) => {
  render(<ReportCardFace types={types} totalQuantity={quantity} />)
  // Only spans without child elements: a wrapping span would repeat the text of those inside it.
  // Empty ones are dropped in the next step.
  const spans = screen.getByTestId('report-card-face').querySelectorAll('span:not(:has(*))')
  expect(Array.from(spans, span => span.textContent).filter(Boolean)).toEqual(texts)
})

test('scaled pictures take whole pixels', () => {
  // 168 × 1.55 = 260.4 goes down to 260, and 105 × 1.55 = 162.75 up to 163.
  expect(reportCardFaceSize(1.55)).toEqual({ width: 260, height: 163 })
  expect(giftIllustrationSize(0.85)).toEqual({ width: 224, height: 204 })
  expect(giftIllustrationSize(0.826)).toEqual({ width: 218, height: 198 })
})

test('a gift shows its card and its stamp only when it has them', () => {
  const { rerender } = render(<GiftIllustration />)
  expect(screen.queryByTestId('gift-illustration-polaroid')).toBeNull()
  expect(screen.queryByTestId('gift-illustration-stamp')).toBeNull()
  rerender(<GiftIllustration polaroid={{ reportTypes: ['bazi'], message: '给你' }} overlay="taken" />)
  expect(screen.getByTestId('gift-illustration-face-name').textContent).toBe('生辰卡')
  expect(screen.getByTestId('gift-illustration-stamp-text').textContent).toBe('已被领走')
})
