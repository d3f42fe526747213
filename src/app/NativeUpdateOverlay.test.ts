/*
 * Checks that a second mount adds no second overlay, that its stop takes down the shared one, and
 * that mounting works again afterwards.
 */
import { expect, test } from 'vitest'
import { mountNativeUpdateOverlay } from './NativeUpdateOverlay.tsx'

test('the overlay is there once, and can begin anew', () => {
  const overlays = () => document.querySelectorAll('[data-tavik-native-app-update-overlay="true"]').length
  mountNativeUpdateOverlay()
  const { stop } = mountNativeUpdateOverlay()
  expect(overlays()).toBe(1)
  stop()
  expect(overlays()).toBe(0)
  mountNativeUpdateOverlay()
  expect(overlays()).toBe(1)
})
