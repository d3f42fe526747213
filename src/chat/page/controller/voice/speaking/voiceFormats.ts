interface VoiceFormat {
  extension: string
  codec: string
}

const VOICE_FORMATS: Readonly<Record<string, VoiceFormat>> = {
  'audio/webm': { extension: 'webm', codec: 'opus' },
  'audio/ogg': { extension: 'ogg', codec: 'opus' },
  'audio/mp4': { extension: 'm4a', codec: 'aac' },
  'audio/aac': { extension: 'aac', codec: 'aac' },
  'audio/mpeg': { extension: 'mp3', codec: 'mp3' },
  'audio/mp3': { extension: 'mp3', codec: 'mp3' },
  'audio/wav': { extension: 'wav', codec: 'wav' },
}
const OTHER_FORMAT: VoiceFormat = { extension: 'webm', codec: 'mp3' }

/** The name of a file with this sound, and what the server has to decode. */
export function voiceFormatOf(mimeType: string): VoiceFormat {
  const [base = ''] = mimeType.split(';')
  return VOICE_FORMATS[base.trim().toLowerCase()] ?? OTHER_FORMAT
}
