/*
 * Expands a computed name reading into the full report, and also cuts it down to a short summary.
 * The trigram `benKey` stands for the person's nature and `bianKey` for the present phase; the two
 * select symbols, images and tones for most of the variable sentences. The topics and pointers are
 * the same for all names.
 */
import { POSTER_PERSONAS } from '@/shared/charts/posterPersonas.ts'
import { TRIGRAM_NATURE, TRIGRAM_SYMBOLS, type Trigram } from '@/shared/charts/trigramSymbols.ts'
import { judgmentOf, type LineValue } from '../almanac/hexagram.ts'
import { type NameReading, TRIGRAM_TONES } from '../almanac/nameReading.ts'

/**
 * Characters without an entry are described by their stroke count in `senseOf`. An entry brings
 * its own closing 。.
 */
const CHARACTER_SENSES: Record<string, string> = {
  林: '双木成林，主聚众生发，身边总有同行的人。',
  见: '目在人上，主先见之明，看得早，也要忍得住。',
  山: '山不言而自重，主安止，遇事能沉下来。',
  沈: '水深而静，主藏蓄，心事不轻易示人。',
  知: '口快如矢，主敏悟，一点就通。',
  微: '积细成大，主谨细，能在小处见功夫。',
}

/**
 * Without an entry, a character of 7 strokes marked `yang` reads "7 画属阳，主向外舒展，敢先开口。"
 */
const senseOf = ({ ch, n, yang }: NameReading['chars'][number]) =>
  CHARACTER_SENSES[ch] ?? `${n} 画属${yang ? '阳，主向外舒展，敢先开口' : '阴，主向内收藏，做得比说得多'}。`

/**
 * One line of the diagram. Any value but 1, a missing one included, is drawn as not yang;
 * `srcCinn` follows `move`, so the source label of a moving line is marked too.
 */
const row = (value: LineValue | undefined, src: string, move = false) => ({
  yang: value === 1,
  move,
  src,
  srcCinn: move,
})

export function nameReport(reading: NameReading, measuredAt: string) {
  const { name, benKey, bianKey, hexName, trendTag, lines, chars, age, gender, dong } = reading
  // Spread into both halves of the diagram, so upper and lower trigram carry the same fields.
  const sideOf = (key: Trigram) => ({
    sym: TRIGRAM_SYMBOLS[key],
    img: TRIGRAM_NATURE[key],
    note: TRIGRAM_TONES[key],
  })
  // The diagram lists its rows from the top down, while `lines` starts at the bottom: entries 5 to
  // 3 form the upper half, 2 to 0 the lower. The age stands at entry 1, which is marked as moving
  // when `dong` is 2.
  return {
    name,
    benKey,
    bianKey,
    hexName,
    trendTag,
    handle: {
      trigram: benKey,
      glyph: TRIGRAM_SYMBOLS[benKey],
      img: TRIGRAM_NATURE[benKey],
      name: POSTER_PERSONAS[benKey].handle,
    },
    jiafaNote: '家法以笔画定阴阳，上为本命，下为当下所变。名字是别人喊你的声音，喊久了，就有了脾气。',
    charMeanings: chars.map(one => ({ ch: one.ch, meaning: senseOf(one) })),
    charSummary: `「${name}」三才相接，读来是${TRIGRAM_TONES[benKey]}的底子，行事里带着${TRIGRAM_TONES[bianKey]}。`,
    personalityQuote: `像${TRIGRAM_NATURE[benKey]}一样${TRIGRAM_TONES[benKey]}，却常忘了自己也需要被照看。`,
    personality: [
      `本命在${benKey}，取${TRIGRAM_NATURE[benKey]}之象。你做事有自己的节奏，旁人催不动，也拦不住。`,
      `当下变在${bianKey}，外面看你${TRIGRAM_TONES[bianKey]}，其实心里早有一杆秤。`,
    ],
    fortuneIntro: `${hexName}，势在「${trendTag}」。这一程不求快，求稳稳地走到。`,
    fortuneTopics: [
      {
        key: 'career',
        label: '事业',
        quote: '先把一件事做到有人来问',
        detail: '名字里的气聚在中段，宜深耕一门。跳槽可以看，别为了赌气走。',
      },
      {
        key: 'love',
        label: '感情',
        quote: '话要说到对方心里去',
        detail: '你给的照顾多，说出口的少。把「我担心你」说出来，比做十件事都管用。',
      },
      {
        key: 'wealth',
        label: '财运',
        quote: '细水长流胜过一场大雨',
        detail: '财来有路，去也有路。每月先留下三成，再谈别的。',
      },
      {
        key: 'health',
        label: '身心',
        quote: '睡得好，命就顺一半',
        detail: '思虑多时先动身子，走两千步再回来想。',
      },
      {
        key: 'caution',
        label: '留意',
        quote: '别在累的时候做决定',
        detail: '傍晚以后来的急事，多半等得到明天早上。',
      },
    ],
    pointers: {
      strength: '沉得住气，看得远，别人愿意把要紧的事交给你。',
      weakness: '习惯自己扛，等到开口时往往已经太累。',
      thisPhase: '眼下宜把旧事理清，腾出手来接新的机会。',
    },
    hexDiagram: {
      hexName,
      ganci: judgmentOf({ up: benKey, lo: bianKey }),
      ben: {
        rows: [row(lines[5], '上爻'), row(lines[4], '中爻'), row(lines[3], '下爻')],
        label: benKey,
        ...sideOf(benKey),
      },
      bian: {
        rows: [row(lines[2], '同本命'), row(lines[1], `${age} 岁`, dong === 2), row(lines[0], '同本命')],
        label: bianKey,
        ...sideOf(bianKey),
      },
    },
    gender,
    age,
    measuredAt,
  }
}

/**
 * Names its fields one by one, so `chars`, `age` and `gender` stay out, and a field added to the
 * reading does not appear here by itself.
 */
export const nameSummary = ({
  name,
  benKey,
  bianKey,
  hexName,
  trendTag,
  tone,
  dong,
  lines,
}: NameReading) => ({
  name,
  benKey,
  bianKey,
  hexName,
  trendTag,
  tone,
  dong,
  lines,
})
