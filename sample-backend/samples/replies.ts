/*
 * Chooses the master's sample answer to a question by looking for known words in it, and holds the
 * lines with which he opens each kind of ritual. replyTo walks the list from the top and falls
 * back to a general answer. The replies are shared objects, so callers must not modify them.
 */
import type { Citation } from '@/shared/chat/visibleContentHash.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'

interface Reply {
  /** Any of these words in the question brings this answer. */
  words: string[]
  texts: string[]
  suggestions?: string[]
  /**
   * The number n matches a mark such as [1] in the texts; a citation and its mark have to be
   * changed together.
   */
  citations?: Citation[]
}

/** What the master has to say, by what is asked. */
const REPLIES: Reply[] = [
  {
    words: ['宜', '忌', '日子', '今天', '明天'],
    texts: [
      '今日**木气当令**，宜把拖着的事起个头：一封没回的信、一次没约成的见面，都可以今天动。',
      '忌的是逞强答应。别人来求，先说一句「容我想想」，傍晚再回话，就不会累着自己。',
    ],
    suggestions: ['傍晚适合做什么？', '有没有要避开的方位？'],
  },
  {
    words: ['财', '钱', '投资', '生意'],
    texts: [
      '财这件事，先分清「赚得来」和「留得住」。你眼下缺的不是门路，是口袋上的那道绳。',
      '这三个月照着做：\n1. 进来的钱先留三成，不动。\n2. 借出去的，写在纸上。\n3. 听见「稳赚」两个字，转身就走。',
    ],
    suggestions: ['几月开始财运转好？', '合伙的事能做吗？'],
  },
  {
    words: ['感情', '正缘', '喜欢', '他', '她', '放不下', '合不合'],
    texts: [
      '心里放着一个人，不丢人。只是你要问问自己：放不下的是他，还是那时候的你？',
      '若是他，就坦坦荡荡去说一次，成与不成都有个着落。若是那时候的你——那就好好待现在的自己，旧日子会慢慢松手。',
    ],
    suggestions: ['我该不该主动联系？', '帮我们合个盘吧'],
  },
  {
    words: ['工作', '跳槽', '事业', '公司', '老板'],
    texts: [
      '动不动，先看三样：新地方**谁带你**、**你带什么走**、**走了以后谁会惦记你**。三样有两样答得出来，就可以动。',
      '《易》里说「时止则止，时行则行，动静不失其时，其道光明」[1]。不是叫你等，是叫你把时候看清楚。',
    ],
    citations: [{ n: 1, label: '周易 · 艮卦彖传' }],
    suggestions: ['那我什么时候提离职合适？', '起一卦看看'],
  },
  {
    words: ['睡', '累', '焦虑', '难受', '压力', '烦'],
    texts: [
      '听见了。先别急着想办法，把肩膀放下来，慢慢呼一口气。',
      '今晚只做一件事：把压在心上的写在纸上，写完折起来，放到明天早上。夜里的事，多半是白天的影子。',
    ],
    suggestions: ['写完了，然后呢？', '想和您多聊几句'],
  },
  {
    words: ['孩子', '学业', '考试', '家人', '妈', '爸'],
    texts: [
      '家里人的事，急不得，也冷不得。孩子像苗，父母像天气——你稳，他就长得直。',
      '今晚吃饭时别问成绩，问他「今天有什么好笑的事」。话匣子开了，路就通了。',
    ],
    suggestions: ['他总是不肯说话怎么办？'],
  },
  {
    words: ['性格', '性子', '八字', '命'],
    texts: [
      '你是丙火日元，像当空的太阳：热忱、坦荡，走到哪里哪里就亮。',
      '只是太阳也要落山。**该收的时候收**，留一点暖给自己和家里人，这便是你这一生最要紧的功课。',
    ],
    suggestions: ['我适合做什么行当？', '帮我排一份生辰报告'],
  },
]

/**
 * Its empty word list can never match, so this reply is reached only through the fallback in
 * replyTo.
 */
const OTHERWISE: Reply = {
  words: [],
  texts: [
    '我在听。你说的这件事，表面是在问「怎么办」，底下其实是怕选错。',
    '不妨先说说：如果一定不会有人怪你，你会怎么选？说出来，我们再往下看。',
  ],
  suggestions: ['我其实想选第一个', '那就起一卦看看', '让我再想想'],
}

/**
 * The first entry with a matching word wins, however many words a later entry matches. A question
 * with both 今天 and 工作 gets the answer about the day, not the one about work. Words match anywhere
 * in the text, so short ones catch a lot: 其他 contains 他 and brings the answer about love. Put
 * narrow topics above broad ones.
 */
export const replyTo = (question: string): Reply =>
  REPLIES.find(({ words }) => words.some(word => question.includes(word))) ?? OTHERWISE

export const RITUAL_OPENINGS: Record<ReportType, string> = {
  bazi: '好，先把生辰对一对，我再为你排盘。',
  liuyao: '好。心里只想这一件事，我陪你起一卦。',
  ceming: '名字是别人喊了你一辈子的声音。来，写给我看看。',
  hepan: '两个人的事，要把两张盘放在一处看。先说说你们是什么关系。',
  zeshi: '挑日子，先说要办什么事。',
  guanxiang: '好，看面相还是看手相？光线亮一些，看得更准。',
}
