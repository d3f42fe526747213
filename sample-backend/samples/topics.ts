/**
 * Offers three opening questions, each with its source and category.
 */
export const TOPICS = [
  { question: '上回说的那件事，后来有回音了吗？', source: 'recall', category: 'career' },
  { question: '最近心里最放不下的是什么？', source: 'chat', category: 'care' },
  { question: '想不想看看下个月的节奏？', source: 'almanac', category: 'fortune' },
]
