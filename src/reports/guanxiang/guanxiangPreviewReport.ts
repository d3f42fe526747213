/*
 * Supplies a complete sample of a face report, written out as data. useGuanxiangReport imports it
 * on demand, when the page is opened without an artifact id and with preview set to '1', and shows
 * it as a structured report. It does not pass through the parser, so the rules kept there, such as
 * known keys and at least one dimension, have to be kept here by hand. The palm lists are empty
 * because the variant is a face. The three court weights add up to 1: 0.32 + 0.35 + 0.33.
 */
import type { GuanxiangStructuredReport } from './data/GuanxiangReportData.ts'

/**
 * An anchor takes a list of points, and each one in the sample has a single point, so this wraps
 * it. Here y grows downwards: the forehead lies at 0.24 and the mouth at 0.62. The sample anchors
 * have a part and a detail but no reading, so selecting one can lengthen its label but has no
 * paragraph to open.
 */
const point = (x: number, y: number) => [{ x, y }]

/** Shows what such a report is like to whoever has none. */
export const GUANXIANG_PREVIEW_REPORT: GuanxiangStructuredReport = {
  variant: 'face',
  subject: { label: '示例', sex: '女', age: 30 },
  cardSummary: '眉清目定、中庭有力：看着温和，主意很稳。',
  photoClarity: 'B',
  santing: {
    readout: '三庭相近，中庭略长',
    segments: [
      { part: 'upper', stageLabel: '早年', weight: 0.32 },
      { part: 'mid', stageLabel: '中年', weight: 0.35 },
      { part: 'lower', stageLabel: '晚年', weight: 0.33 },
    ],
    legend: [
      { title: '上庭', note: '看学业与助力' },
      { title: '中庭', note: '看做事与担当' },
      { title: '下庭', note: '看归宿与人缘' },
    ],
    plainTags: ['起步平稳', '中年发力', '晚景安定'],
  },
  wuguan: [
    { part: '眉', note: '弯而不乱，待人宽厚' },
    { part: '眼', note: '黑白分明，看事清楚' },
    { part: '鼻', note: '山根平顺，财来得稳' },
    { part: '口', note: '唇线清楚，说话算话' },
    { part: '耳', note: '耳廓分明，听得进劝' },
  ],
  dimensions: [
    {
      key: 'personality',
      name: '性格底色',
      conclusion: '外表随和，心里有一把尺。不爱争，但认定的事不会轻易改口。',
      featureWords: ['眉形舒展', '眼神安定'],
      stages: [],
    },
    {
      key: 'career',
      name: '事业方向',
      conclusion: '适合把一件事做深，再慢慢带人。比起冲在最前面，你更擅长把局面稳住。',
      featureWords: ['额头平整', '颧骨有肉', '中庭略长'],
      stages: [],
    },
    {
      key: 'relationship',
      name: '感情相处',
      conclusion: '慢热，重细节。对方做了什么，你比他自己记得还清楚；想要什么，也要说出口。',
      featureWords: ['唇角微收', '眼尾平顺'],
      stages: [],
    },
    {
      key: 'stages',
      name: '人生阶段',
      conclusion: '三庭相近，起伏不大。眼下正走到中庭，是一生里最能做事的一段。',
      featureWords: [],
      stages: [
        { phase: 'early', stageLabel: '早年', desc: '多学多看，把底子打牢', current: false },
        { phase: 'mid', stageLabel: '中年', desc: '担子变重，位置也变稳', current: true },
        { phase: 'late', stageLabel: '晚年', desc: '身边有人，日子从容', current: false },
      ],
    },
    {
      key: 'health',
      name: '身心状态',
      conclusion: '近来用神偏多，眼下略显疲色。早睡一个时辰，比补什么都管用。',
      featureWords: ['眼下微青', '气色偏淡'],
      stages: [],
    },
  ],
  topics: [
    { verdict: '温和是你的样子，主见是你的骨头', body: '旁人容易以为你好说话，真到要紧处，拍板的往往是你。' },
    { verdict: '贵人多在共事的人里', body: '不必刻意结交。把手上的事做漂亮，看见的人自然会记得你。' },
    { verdict: '心软的地方，要给自己留个门', body: '答应别人之前先隔一夜。过了这一夜还愿意，再点头不迟。' },
  ],
  advice: [
    { lead: '先定一件事', text: '今年只挑一个方向往深处走，别的先放一放。' },
    { lead: '把话说在前面', text: '合作和感情都一样，规矩早讲，情分才长。' },
    { lead: '养好精神', text: '每周留半天不见人、不看消息，让眼睛和心都歇一歇。' },
  ],
  anchors: [
    { points: point(0.5, 0.24), part: '额头', detail: '平整' },
    { points: point(0.36, 0.34), part: '眉', detail: '舒展' },
    { points: point(0.5, 0.36), part: '印堂', detail: '开阔' },
    { points: point(0.64, 0.41), part: '眼', detail: '安定' },
    { points: point(0.5, 0.5), part: '鼻', detail: '端正' },
    { points: point(0.67, 0.51), part: '颧骨', detail: '有肉' },
    { points: point(0.5, 0.62), part: '口', detail: '分明' },
  ],
  mainLines: [],
  palmMounts: [],
}
