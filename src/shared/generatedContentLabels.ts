/** Whatever the master writes is marked as generated. */
export const AI_CONTENT_LABEL = '内容由 AI 生成'
