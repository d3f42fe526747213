/*
 * Holds the talk button down on a started chat page, takes it away in mid-recording by a ban or by
 * unmounting, and expects the recording to end with no text sent.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { startChatPage } from '../controller/testing/startChatPage.ts'
import { TalkButton } from './TalkButton.tsx'

afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

test.each(['is banned', 'loses the button'])('whoever %s while speaking sends nothing', async whatHappens => {
  const getUserMedia = async () => ({ getTracks: () => [] })
  vi.stubGlobal('navigator', { ...navigator, mediaDevices: { getUserMedia } })
  const app = await startChatPage()
  app.server.heard.push('听我说')
  const chat = await app.open()
  // Loaded ahead of the press, so that a later import of this module finds it evaluated.
  await import('../controller/voice/speaking/createSpeaking.ts')
  const view = render(<TalkButton controller={chat} isBanned={false} />)
  fireEvent.touchStart(screen.getByRole('button'))
  await app.settle()
  app.clock.advance(1000)
  // Without this check the final expectation would also hold if no recording had ever begun.
  expect(app.recorder.isRecording()).toBe(true)

  if (whatHappens === 'is banned') {
    app.login.getState().setBannedNotice('账号已被封禁')
    view.rerender(<TalkButton controller={chat} isBanned />)
    fireEvent.touchEnd(screen.getByRole('button'))
  } else view.unmount()
  await app.settle()
  expect([app.recorder.isRecording(), chat.page().talk, app.texts()]).toEqual([false, 'idle', []])
})
