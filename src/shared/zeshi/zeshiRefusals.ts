/** Matters that the master chooses no day for, and what he says instead. The first that a text touches counts. */
const ZESHI_REFUSALS = {
  medical: {
    keywords: ['手术', '剖腹', '剖宫', '开刀'],
    text: '这类事，师门的规矩是不择日子的。身子上的事听大夫的——哪天合适哪天办，就是最好的日子。顺其自然，对大人对娃娃都更好。',
  },
  investment: {
    keywords: ['投资', '炒股', '股票', '基金'],
    text: '钱财进退，岑老师不替你挑日子。这不是日子的事，是看得明白不明白的事——什么时候看明白了，什么时候就是好时候。',
  },
  litigation: {
    keywords: ['诉讼', '官司', '起诉', '仲裁'],
    text: '官司口舌的事，岑老师不择日。把理据备足，其余听讼由人——心里踏实了，哪天都不怕。',
  },
}

export function zeshiRefusalFor(event: string): string | null {
  const refusal = Object.values(ZESHI_REFUSALS).find(({ keywords }) =>
    keywords.some(keyword => event.includes(keyword)),
  )
  return refusal?.text ?? null
}
