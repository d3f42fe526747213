import type { FeedbackAction } from './messageActions.ts'

/** A thumb is stored as a score; 0 takes it back. */
export const feedbackScore = (action: FeedbackAction) => (action === 'like' ? 5 : 1)

export const FEEDBACK_REASON_TAGS: Readonly<Record<FeedbackAction, readonly string[]>> = {
  like: ['说到心坎里', '解读得准', '语气温暖', '给了实在建议', '像老师本人', '其他'],
  dislike: ['解读不准', '答非所问', '语气生硬', '太空泛没建议', '不像老师本人', '其他'],
}
