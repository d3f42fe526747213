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

  const sourceArtifactId = [asPlainObject(report.result)?.sourceArtifactId, report.sourceArtifactId].find(
    id => typeof id === 'string',
  )
  return { rz: result, narrative: narrative.trim(), sourceArtifactId: sourceArtifactId ?? null }
}
