const CHINESE_DIGITS: Readonly<Record<string, string>> = {
  〇: '0',
  零: '0',
  一: '1',
  二: '2',
  两: '2',
  三: '3',
  四: '4',
  五: '5',
  六: '6',
  七: '7',
  八: '8',
  九: '9',
}

/** Such as "和张三" or "约王总": someone with one of the commonest surnames. */
const PERSON_MENTION_PATTERN = new RegExp(
  '[和跟与同找叫约见帮替陪]' +
    '[王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗郑梁谢宋唐许韩冯邓曹彭曾萧田董袁潘于蒋蔡余杜叶程苏魏吕丁任沈' +
    '姚卢姜崔钟谭陆汪范金石廖贾夏韦付方白邹孟熊秦邱江尹薛闫段雷侯龙史陶黎贺顾毛郝龚邵万钱严覃武戴莫孔向汤]' +
    '[\u4E00-\u9FA5]{1,2}',
)

const DASHES = /[\u002D\u00AD\u2010-\u2015]/g
const LINKS = /https?:\/\/\S*/gi
const MENTIONS = /@[A-Za-z0-9_\u4E00-\u9FA5]+/g

/** Whether a text that the user once typed may stand on the home page, and without its links and mentions. */
export function filterTopicText(text: string): { text: string; safe: boolean } {
  const trimmed = text.trim()
  if (hasLongNumber(trimmed) || PERSON_MENTION_PATTERN.test(trimmed)) return { text: trimmed, safe: false }
  const shown = trimmed.replace(LINKS, '').replace(MENTIONS, '').trim()
  return { text: shown, safe: shown !== '' }
}

/** A phone number is one however it is written. */
function hasLongNumber(text: string): boolean {
  const digits = text
    .replace(/\s/g, '')
    .replace(DASHES, '')
    .replace(/[〇零一二两三四五六七八九]/g, numeral => CHINESE_DIGITS[numeral] ?? '')
  return /[0-9]{7}/.test(digits)
}
