import type { VoiceAudio } from '@/api/voiceEndpoints.ts'
import type { AudioRecording } from '@/platform/audio/audioRecorder.ts'
import { isText } from '@/shared/isText.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { ChatControllerContext } from '../../ChatControllerContext.ts'
import { attachmentsPath } from '../../sending/attachmentsPath.ts'
import type { VoiceUploadTarget } from './createVoiceTurnController.ts'
import { voiceFormatOf } from './voiceFormats.ts'

const UPLOAD_TIMEOUT_MS = 60_000

/** Puts a recording where the files of its conversation are. */
export const createUploadAudio =
  ({ apiConfig, uploader }: Pick<ChatControllerContext, 'apiConfig' | 'uploader'>) =>
  async ({ uri, mimeType, durationMs }: AudioRecording, target: VoiceUploadTarget): Promise<VoiceAudio> => {
    const { extension, codec } = voiceFormatOf(mimeType)
    const { data } = await uploader.upload({
      url: apiConfig.baseUrl + attachmentsPath(target),
      uri,
      fieldName: 'file',
      name: `voice-${durationMs}ms.${extension}`,
      mimeType,
      headers: { ...apiConfig.defaultHeaders },
      timeoutMs: UPLOAD_TIMEOUT_MS,
    })
    const { fileId } = asPlainObject(data) ?? {}
    if (!isText(fileId)) throw new Error('[voice-upload] The answer names no file')
    return { attachmentFileId: fileId, mimeType, codec, durationMs }
  }
