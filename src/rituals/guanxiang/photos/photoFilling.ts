/*
 * Wires createPhotoFilling to the capture store, the API client, the presigned upload and the
 * toasts, and exports the one result for all importers to share.
 */
import { quietApiClient } from '@/api/apiClient.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { notifier } from '@/platform/notifier.ts'
import { uploadPhotoPresigned } from '@/platform/upload/uploadPhotoPresigned.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { createPhotoFilling } from './createPhotoFilling.ts'

export const photoFilling = createPhotoFilling({
  capture: useGuanxiangCaptureStore,
  api: quietApiClient,
  upload: uploadPhotoPresigned.put,
  // The store's state is read at the moment of the call, not when the module loads.
  onChatPhotoUsed: fileId => useChatStore.getState().markGuanxiangPhotosConsumed([fileId]),
  toast: notifier.toast,
})
