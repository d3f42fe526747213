import { notifier } from '@/platform/notifier.ts'

/** A step didn't reach the server: it can be tried again. */
export const networkNotice = () => notifier.toast('网络不稳，请重试')
