/*
 * Copies the support address from settings and confirms it with "已复制".
 */
import { settings } from '@config/settings.ts'
import { copyAndTell } from '@/platform/copyAndTell.ts'

export const copySupportEmail = () => copyAndTell(settings.supportEmail, '已复制', 'none')
