/*
 * Provides the suggested questions shown with the chat, with their grouping and one rule tied to a
 * time of day. A scenario has either a fixed text, or a template with the placeholder {主体}, a slot
 * naming who may fill it, and a fallback worded without a name. Filled with 妈妈, the caiyun
 * template reads 妈妈今年的财运如何. The rule's start of 21 × 60 = 1260 is larger than its end of 60, so
 * its range runs across midnight, from 21:00 to 01:00.
 */
import type { ScenarioList } from '@/shared/chat/parseScenarioList.ts'

/**
 * Who may fill a template's slot. Questions about fortune accept the user as well; pairing, family
 * health and schooling take contacts only, since they concern another person and a pairing with
 * oneself makes no sense. as const keeps the literal values that ScenarioList expects, where plain
 * strings would be refused.
 */
const CANDIDATES = { everyone: 'selfAndContacts', others: 'contactsOnly' } as const

/** The capsules above the composer. */
export const SCENARIOS: ScenarioList = {
  groupSize: 6,
  timeslotRules: [
    { category: 'self', startMinute: 21 * 60, endMinute: 60, targetGroup: 0, targetPosition: 1 },
  ],
  scenarios: [
    {
      scenarioId: 'jinri',
      title: '今日宜忌',
      category: 'date',
      icon: 'calendar',
      text: '老师，今天适合做什么，又该避开什么？',
    },
    {
      scenarioId: 'mingri',
      title: '明日宜忌',
      category: 'date',
      icon: 'calendar',
      text: '老师，帮我看看明天的日子，宜做什么、忌什么？',
    },
    {
      scenarioId: 'liunian',
      title: '今年运势',
      category: 'fortune',
      featured: true,
      textTemplate: '帮{主体}看看今年的整体运势，哪几个月要格外留心？',
      textFallback: '我想替一位朋友看看今年的整体运势，哪几个月要格外留心？',
      subjectSlot: { candidates: CANDIDATES.everyone },
    },
    {
      scenarioId: 'caiyun',
      title: '财运节奏',
      category: 'fortune',
      textTemplate: '{主体}今年的财运如何，适合守还是适合进？',
      textFallback: '想问一位朋友今年的财运，适合守还是适合进？',
      subjectSlot: { candidates: CANDIDATES.everyone },
    },
    {
      scenarioId: 'hepan',
      title: '我俩合不合',
      category: 'love',
      icon: 'heart',
      textTemplate: '老师，帮我和{主体}合个盘，看看我们相处的关键在哪里。',
      textFallback: '老师，帮我和一个人合个盘，看看我们相处的关键在哪里。',
      subjectSlot: { candidates: CANDIDATES.others },
      minorGate: true,
    },
    {
      scenarioId: 'taohua',
      title: '正缘何时到',
      category: 'love',
      text: '我的正缘大概什么时候会出现？我该怎么准备自己？',
    },
    {
      scenarioId: 'jiaren',
      title: '家人身体',
      category: 'family',
      textTemplate: '想看看{主体}最近的身体状况，起居上要注意什么？',
      textFallback: '想替一位家人看看最近的身体状况，起居上要注意什么？',
      subjectSlot: { candidates: CANDIDATES.others },
    },
    {
      scenarioId: 'xueye',
      title: '孩子学业',
      category: 'family',
      textTemplate: '{主体}今年的学业怎么样，我该怎么陪？',
      textFallback: '孩子今年的学业怎么样，我该怎么陪？',
      subjectSlot: { candidates: CANDIDATES.others },
    },
    { scenarioId: 'banjia', title: '搬家择日', category: 'date', text: '我打算下个月搬家，帮我挑个好日子。' },
    { scenarioId: 'kaiye', title: '开业择日', category: 'date', text: '店面快装修好了，哪天开业比较合适？' },
    {
      scenarioId: 'tiaocao',
      title: '要不要跳槽',
      category: 'self',
      text: '有一家公司想让我过去，我该不该动？',
    },
    {
      scenarioId: 'xingge',
      title: '我的性子',
      category: 'self',
      text: '从我的八字看，我的性格里最该用好的和最该收着的是什么？',
    },
    {
      scenarioId: 'shuibuhao',
      title: '最近睡不好',
      category: 'care',
      text: '最近总睡不好，心里压着事，想跟您说说。',
    },
    {
      scenarioId: 'fangxiabuxia',
      title: '放不下一个人',
      category: 'care',
      text: '有个人我一直放不下，该怎么办？',
    },
  ],
}
