/*
 * Names a recording after its length and format, uploads it as an attachment to the target
 * conversation or draft, and returns the reference that later requests use in place of the sound.
 */
import type { VoiceAudio } from '@/api/voiceEndpoints.ts'
import type { AudioRecording } from '@/platform/audio/audioRecorder.ts'
import { isText } from '@/shared/isText.ts'
import type { ChatControllerContext } from '../../ChatControllerContext.ts'
import { uploadAttachment } from '../../sending/uploadAttachment.ts'
import type { VoiceUploadTarget } from './createVoiceTurnController.ts'
import { voiceFormatOf } from './voiceFormats.ts'

/** Puts a recording where the files of its conversation are. */
export const createUploadAudio =
  (context: Pick<ChatControllerContext, 'apiConfig' | 'uploader'>) =>
  async ({ uri, mimeType, durationMs }: AudioRecording, target: VoiceUploadTarget): Promise<VoiceAudio> => {
    const { extension, codec } = voiceFormatOf(mimeType)
    // 900 ms of `audio/webm` become `voice-900ms.webm`.
    const file = { uri, name: `voice-${durationMs}ms.${extension}`, mimeType }
    const { fileId } = await uploadAttachment(context, target, file)
    // Stops the turn here, before a request goes out that refers to no file.
    if (!isText(fileId)) throw new Error('[voice-upload] The answer names no file')
    return { attachmentFileId: fileId, mimeType, codec, durationMs }
  }
