/*
 * Reads the content blocks of a message, whose shape is not taken for granted: one function makes
 * text of them, the other picks out the pictures.
 */
import { asPlainObject } from '@/shared/values.ts'
import type { ImageAttachment } from './ImageAttachment.ts'

/** The words of a message; pictures and files are named. Tool blocks say nothing. */
export function messageContentText(blocks: unknown): string {
  // Blocks without words give an empty string and are dropped here, so they leave no blank lines.
  return listOf(blocks).map(textOfBlock).filter(Boolean).join('\n')
}

function textOfBlock(block: unknown): string {
  const { type, text, mime_type: mimeType, name } = asPlainObject(block) ?? {}
  if (type === 'text') return typeof text === 'string' ? text : ''
  if (type !== 'file') return ''
  return isImageType(mimeType) ? `[图片: ${name || '图片'}]` : `[附件: ${name || '文件'}]`
}

export function parseImageAttachments(blocks: unknown): ImageAttachment[] {
  // An empty array drops the block; a plain object is kept as one entry.
  return listOf(blocks).flatMap(block => {
    const { type, file_id: fileId, mime_type: mimeType, name } = asPlainObject(block) ?? {}
    // A picture without a file id is left out here, though the text above still names it.
    if (type !== 'file' || typeof fileId !== 'string' || !isImageType(mimeType)) return []
    return { fileId, mimeType, ...(typeof name === 'string' && { name }) }
  })
}

const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : [])
const isImageType = (mimeType: unknown): mimeType is string =>
  typeof mimeType === 'string' && mimeType.startsWith('image/')
