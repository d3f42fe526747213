import { asPlainObject } from '../values.ts'
import { parseZeshiResult, type ZeshiResult } from './ZeshiResult.ts'

interface ZeshiNarrative {
  rz: ZeshiResult
  /** What the master says about the days. */
  narrative: string
  sourceArtifactId: string | null
}

/** A written date report; null for any other deliverable. */
export function parseZeshiNarrative(deliverable: unknown): ZeshiNarrative | null {
  const report = asPlainObject(deliverable)
  const body = asPlainObject(report?.body)
  if (!report || body?.bodyKind !== 'narrative.zeshi-report') return null
  const { rz, narrative } = asPlainObject(body.body) ?? {}
  const result = parseZeshiResult(rz)
  if (!result || typeof narrative !== 'string') return null
  return { rz: result, narrative: narrative.trim(), sourceArtifactId: zeshiSourceArtifactId(report) }
}

/** The cast that a date report was written from. */
export function zeshiSourceArtifactId(deliverable: unknown): string | null {
  const report = asPlainObject(deliverable)
  const ids = [asPlainObject(report?.result)?.sourceArtifactId, report?.sourceArtifactId]
  return ids.find(id => typeof id === 'string') ?? null
}
