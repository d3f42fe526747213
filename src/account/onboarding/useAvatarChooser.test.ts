/*
 * Runs the hook with fake upload and identity calls and checks the state it shows while saving,
 * after success and after a failure.
 */
import { act, renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { useAvatarChooser } from './useAvatarChooser.ts'

const chosen = (avatarUrl: unknown) => ({ detail: { avatarUrl } })

test('a chosen picture is uploaded and becomes the user’s', async () => {
  const upload = vi.fn().mockResolvedValue({ avatarRef: 'ref-1' })
  const updateIdentity = vi.fn().mockResolvedValue({})
  const { result } = renderHook(() => useAvatarChooser({ upload, updateIdentity }))

  // Blanks are trimmed to nothing, so the hook returns before it uploads.
  await act(() => result.current.onChooseAvatar(chosen('  ')))
  expect(upload).not.toHaveBeenCalled()

  // The uri loses the blanks around it but keeps its query, while the name is cut down to me.png.
  await act(() => result.current.onChooseAvatar(chosen(' /tmp/me.png?x=1 ')))
  expect(upload).toHaveBeenCalledWith({ uri: '/tmp/me.png?x=1', name: 'me.png', mimeType: '' })
  expect(updateIdentity).toHaveBeenCalledWith({ avatarRef: 'ref-1' })
  expect(result.current.state).toEqual({ previewPath: '/tmp/me.png?x=1', saving: false })
})

test('a failure takes the preview back and is told even after the page has closed', async () => {
  // Each upload puts its own reject in here, so the test decides when the latest one fails.
  let fail: (error: Error) => void = () => {}
  const upload = () => new Promise<never>((_resolve, reject) => (fail = reject))
  const onError = vi.fn()
  const { result, unmount } = renderHook(() =>
    useAvatarChooser({ upload, updateIdentity: vi.fn() }, { onError }),
  )

  // The void keeps act from waiting for the choice itself, which stays pending until fail is
  // called; awaiting it would hang the test.
  const choose = () => act(async () => void result.current.onChooseAvatar(chosen('/a.png')))
  await choose()
  expect(result.current.state).toEqual({ previewPath: '/a.png', saving: true })
  await act(async () => fail(new Error('offline')))
  expect(result.current.state).toEqual({ previewPath: '', saving: false })

  await choose()
  unmount()
  fail(new Error('offline'))
  // One call comes from the failure on the open page, the other from the one after unmounting.
  await vi.waitFor(() => expect(onError).toHaveBeenCalledTimes(2))
})
