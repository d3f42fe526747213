import { colorTokens } from './colorTokens.ts'
import { roundedTokens } from './roundedTokens.ts'

/** Named places of the kit's recipes: sizes and surfaces that more than one component shares. */
export const slotTokens = {
  colors: {
    line: colorTokens.hair.hex,
    'line-strong': colorTokens['ink-ghost'].hex,
    gold: colorTokens['member-gold'].hex,
    card: colorTokens['paper-card'].hex,
    'report-accent': '#bd6c32',
  },
  surfaces: { layer: 'var(--paper-card)', frame: 'var(--paper-2)' },
  faces: { body: 'var(--f-serif)', ui: 'var(--f-sans)', mono: 'ui-monospace, "Roboto Mono", monospace' },
  rounded: {
    'bubble-me': '10px 3px 10px 10px',
    'bubble-shixiong': '3px 10px 10px 10px',
    'btn-tall': roundedTokens.btn,
    'btn-hero': roundedTokens.btn,
  },
  shadows: {
    paper: '0 1px 2px rgba(47, 41, 36, 0.04)',
    glow: '0 0 0 3px rgba(194, 96, 17, 0.12)',
    throw: '0 14px 28px rgba(47, 41, 36, 0.22)',
    'card-inset': 'inset 0 1px 0 rgba(255, 255, 255, 0.9), 0 4px 16px rgba(47, 41, 36, 0.07)',
  },
  texts: {
    'btn-tall': ['1rem', '1.25'],
    'btn-hero': ['1.125rem', '1.25'],
    'btn-hero-quiet': ['0.9375rem', '1.25'],
    input: ['1rem', '1.5'],
  },
  tracking: { 'btn-tall': '0.06em', 'btn-hero': '0.12em' },
  sizes: { 'btn-tall': '3rem', 'btn-hero': '3.375rem', field: '3rem', 'cell-y': '0.75rem' },
} as const
