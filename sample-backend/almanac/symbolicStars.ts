/** By day stem: the branches where the star stands. */
const BY_STEM: Record<string, string[]> = {
  天乙贵人: ['1 7', '0 8', '11 9', '11 9', '1 7', '0 8', '1 7', '6 2', '5 3', '5 3'],
  文昌贵人: ['5', '6', '8', '9', '8', '9', '11', '0', '2', '3'],
  禄神: ['2', '3', '5', '6', '5', '6', '8', '9', '11', '0'],
  羊刃: ['3', '2', '6', '5', '6', '5', '9', '8', '0', '11'],
}

/** By the group of three that the year's or the day's branch belongs to (申子辰, 巳酉丑, 寅午戌, 亥卯未). */
const BY_GROUP: Record<string, number[]> = {
  桃花: [9, 6, 3, 0],
  驿马: [2, 11, 8, 5],
  华盖: [4, 1, 10, 7],
  将星: [0, 9, 6, 3],
}

export const STAR_MEANINGS: Record<string, string> = {
  天乙贵人: '遇事有人搭手。贵人未必位高，常是肯说实话的那一个。',
  文昌贵人: '学东西快，落笔有章法，宜靠文字与思考吃饭。',
  禄神: '自己的那碗饭稳稳在手里，勤则不匮。',
  羊刃: '性子里有锋，能破局也易伤和气，用在事上不用在人上。',
  桃花: '有人缘，也招目光。真情要看平日，不看热闹。',
  驿马: '动中得机，走出去比守着更容易打开局面。',
  华盖: '喜静好思，与玄理艺术有缘，记得别把自己关得太久。',
  将星: '临事能拿主意，众人愿意听你一句定音。',
}

interface Anchors {
  dayStem: number
  yearBranch: number
  dayBranch: number
}

/** The symbolic stars that stand on a pillar's branch. */
export function starsOf(branch: number, { dayStem, yearBranch, dayBranch }: Anchors) {
  const byStem = Object.entries(BY_STEM).filter(([, places]) =>
    places[dayStem]?.split(' ').includes(String(branch)),
  )
  const byGroup = Object.entries(BY_GROUP).filter(([, places]) =>
    [yearBranch, dayBranch].some(anchor => places[anchor % 4] === branch),
  )
  return [...byStem, ...byGroup].map(([name]) => name)
}
