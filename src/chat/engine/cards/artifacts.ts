import { asPlainObject, isPlainObject, type PlainObject } from '@/shared/values.ts'

/** A birth chart with at least the stems of year and day. */
export function isBaziChartData(value: unknown): value is PlainObject {
  const hasStem = (pillar: unknown) => Boolean(asPlainObject(pillar)?.gan)
  return isPlainObject(value) && hasStem(value.year) && hasStem(value.day)
}

/** The pillars that a chart card draws; null for anything else. */
export function baziChartFromPayload(payload: unknown): PlainObject | null {
  if (!isBaziChartData(payload)) return null
  const { year, month, day, time, dayMaster, engineVersion } = payload
  return { year, month, day, time, dayMaster: dayMaster ?? asPlainObject(day)?.gan, engineVersion }
}

export function asLiuyaoArtifact(value: unknown): PlainObject | null {
  const artifact = asPlainObject(value)
  if (!artifact) return null
  const isHexagram =
    artifact.skillName === 'skill.liuyao' || (artifact.method === 'two_coins' && Boolean(artifact.primary))
  return isHexagram ? artifact : null
}

/** The hexagram of a tool result, marked when its ritual has been seen to the end. */
export function liuyaoArtifactFromPayload(payload: unknown): PlainObject | null {
  const result = asPlainObject(payload)
  const artifact = asLiuyaoArtifact(result?.artifact)
  if (asLiuyaoArtifact(result) || !artifact) return asLiuyaoArtifact(result)
  return result?.ritualDone === true ? { ...artifact, __ritualFullscreen: true } : artifact
}

/** The mark of a hexagram card whose ritual the user has seen to the end. */
export function liuyaoHistorySource(result: unknown): 'ritual_fullscreen' | undefined {
  const { ritualDone, artifact } = asPlainObject(result) ?? {}
  return ritualDone === true && asLiuyaoArtifact(artifact) ? 'ritual_fullscreen' : undefined
}

/** A tool result that no text follows is drawn behind the message's text. */
export function noTextBlockAfter(blocks: unknown, index: number): boolean {
  if (!Array.isArray(blocks)) return false
  return !blocks.slice(index + 1).some(block => {
    const { type, text } = asPlainObject(block) ?? {}
    return type === 'text' && typeof text === 'string' && text.trim() !== ''
  })
}
