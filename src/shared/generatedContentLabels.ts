/** Whatever the master writes is marked as generated. */
export const AI_CONTENT_LABEL = '内容由 AI 生成'
export const AI_VOICE_CONTENT_LABEL = '内容和语音由 AI 生成'
