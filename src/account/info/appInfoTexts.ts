/**
 * Holds the wording of the app introduction, kept apart from its markup.
 */
export const PRODUCT_NAME = '塔维明途'
export const TAGLINE = '传统文化陪伴式 AI，知识学习 · 智能交流 · 互动工具'

/**
 * Entries are spread into InfoPoint, so the field names title and text have to match its props.
 */
export const CAPABILITIES = [
  {
    title: '传统文化知识学习',
    text: '围绕传统文化与易学知识的通俗问答与解读，帮助你了解相关文化常识。',
  },
  { title: '智能交流', text: '基于生成式 AI 的对话陪伴，可就传统文化话题自然交流、答疑解惑。' },
  { title: '互动工具', text: '提供排盘、解读报告等互动式知识工具，内容仅供学习与娱乐参考。' },
]

export const FIRST_STEPS = [
  { number: '1', title: '登录进入', text: '使用手机号验证码登录，即可开始使用塔维明途。' },
  { number: '2', title: '发起交流', text: '在聊天中提出你的传统文化问题，或选择排盘、解名等互动工具。' },
  { number: '3', title: '查看结果', text: '获得 AI 生成的解读与知识报告，可保存、复制或分享。' },
]

/**
 * The files are looked up under APP_INFO_IMAGE_BASE. The page declares the same size, 750 by 1400,
 * for each of them.
 */
export const SCREENSHOTS = [
  { file: 'chat-main.png', alt: '与老师聊天' },
  { file: 'chat-panel.png', alt: '与老师的几段对话' },
  { file: 'subject-picker.png', alt: '选择为谁而问' },
  { file: 'tool-guaxiang.png', alt: '打卦' },
]

export const NOTICES = [
  '塔维明途服务包含 AI 自动生成内容，生成结果可能存在不准确或不完整的情况，请理性参考。',
  '塔维明途内的传统文化、易学、测算、解读等内容属于知识解读、娱乐参考和陪伴交流性质，不构成医疗、法律、财务、投资、心理或其他专业建议。',
  '未成年人保护相关约定，以《用户协议》相应条款为准；为未满 14 周岁儿童建档测算，须经其监护人按《儿童个人信息保护规则》确认同意。',
]
