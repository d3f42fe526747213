/*
 * Gives each trigram a handle, a code and a picture slug, and joins them with the gender into the
 * persona of a poster. The table holds nothing about gender, so both genders share an entry.
 */
import type { Gender } from '../Subject.ts'
import type { Trigram } from './trigramSymbols.ts'

/** The character that a name's inborn trigram gives, as the posters draw it. */
export interface PosterPersona {
  trigram: Trigram
  gender: Gender
  handle: string
  code: string
  /** Begins the names of its pictures. */
  slug: string
}

/**
 * The `Record` type demands an entry for every trigram, so the lookup in `posterPersona` can't
 * miss.
 */
export const POSTER_PERSONAS: Readonly<Record<Trigram, Pick<PosterPersona, 'handle' | 'code' | 'slug'>>> = {
  乾: { handle: '满电人', code: 'FULL-E', slug: 'qiantian-mandianren' },
  兑: { handle: '人间嘴替', code: 'MOUTH-MVP', slug: 'duize-renjianzuiti' },
  离: { handle: '热度三分钟', code: '3MIN-er', slug: 'lihuo-redusanfenzhong' },
  震: { handle: '妈呀发生器', code: 'MA-YA', slug: 'zhenlei-mayafashengqi' },
  巽: { handle: '吃瓜特派员', code: 'GUA-FI', slug: 'xunfeng-chiguatepaiyuan' },
  坎: { handle: '内耗大师', code: 'NEI-HOW', slug: 'kanshui-neihaodashi' },
  艮: { handle: '已读不回', code: 'SEEN-er', slug: 'genshan-yidubuhui' },
  坤: { handle: '囤囤鼠', code: '1-TUN', slug: 'kundi-tuntunshu' },
}

/**
 * Needs both inputs: null for either one gives null.
 */
export const posterPersona = (trigram: Trigram | null, gender: Gender | null): PosterPersona | null =>
  trigram && gender && { trigram, gender, ...POSTER_PERSONAS[trigram] }
