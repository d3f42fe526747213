/** Strokes of characters that names are made of. */
const BY_COUNT: Record<number, string> = {
  2: '丁卜力',
  3: '于万马大小山川千凡子女三士',
  4: '王方文元毛孔尹牛云天心月中少仁友丹水木日',
  5: '田石白史冯叶卢左龙平正永玉可乐兰生礼世立弘宁',
  6: '任刘许朱孙关江伍吕乔安宇宏成好如羽百兆伟华冰庆阳旭光江',
  7: '李吴何宋沈杜余杨汪邱苏张陈陆邵辰君妍妙芳志希彤岚秀言佑宏利里见初',
  8: '林周金孟武欧易范罗郑和明佳宜欣雨青岳若英奇昊松杰昕宛知岩昀沐',
  9: '胡赵钟贺俞施洪柳段姚姜侯宣思怡星春秋美泉南勇亮俊娜玲珊珍柏昭语砚拾',
  10: '高徐郭唐秦袁夏钱陶翁倪贾晓晋桐桂浩海悦益真诺家容宸恩晖栩莹莉',
  11: '梁黄曹龚崔康盛章萧梅雪清涵淑彬婉婧婷梦琪敏晨逸鸿绮菲',
  12: '曾彭程傅董蒋韩谢喻温景晴智雅斯博富超森棋然舒琳琴越微',
  13: '雷路蓝詹新瑞瑜意慈福源筱靖睿楚歆满',
  14: '廖熊谭嘉慕静旖瑶碧语歌荣墨',
  15: '黎潘樊颜德慧毅蕊澜璇瑾',
  16: '薛霍燕穆翰霖澄融橙',
  17: '戴魏繁徽曦翼',
  18: '瞿藤鹭',
  19: '攀疆瀚',
  20: '馨耀',
}

const COUNTS = new Map(
  Object.entries(BY_COUNT).flatMap(([count, signs]) => [...signs].map(sign => [sign, Number(count)])),
)

/** A character outside the table gets a fixed guess: sample readings needn't know every name. */
export const strokeCount = (sign: string) => COUNTS.get(sign) ?? 6 + ((sign.codePointAt(0) ?? 0) % 9)
