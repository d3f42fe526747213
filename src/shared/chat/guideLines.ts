/** What the master says in the guided first chat. */
export const GUIDE_GREETING_LINES = [
  '你好，我是岑老师在塔维平台上的 AI 分身。',
  '岑老师出身易学世家，自幼随祖辈研习《易经》，把几代人的学问化成了普通人也靠得住的人生智慧。这一身本事，如今都在我这里。',
] as const

export const GUIDE_GIFT_CARD_TEXT =
  '头回见面，先送你份见面礼——解名卡，放到了左上角“我的报告卡”包里。使用此卡，可以测你的名字'

export const GUIDE_PAUSE_QUESTION = '不急在这一时。你是想先歇歇、随便聊聊，还是把这一程测完？'

export const GUIDE_RESUME_TEXT = '好，接着来——把名字写给我。'

export const GUIDE_CLOSING_TEXT =
  '想了解岑老师的更多本事，点一下输入框旁的+号就行。来我这儿，不必有正事，心里的话有人接着，往往比一个答案更管用。想聊什么就聊什么。'

export const GUIDE_SKIP_CLOSING_TEXT =
  '不测也成。想了解岑老师的更多本事，点一下输入框旁的＋号就行。来我这儿，不必有正事——心里的话有人接着，往往比一个答案更管用。你想聊什么？'

/** How the master points to the button that opens the composer's tools. */
export const PLUS_MENTION = /输入框旁的[＋+]号/
