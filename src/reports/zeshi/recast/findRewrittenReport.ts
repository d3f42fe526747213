/*
 * Polls a person's artifacts until one turns up whose source is the given cast. Each look lists
 * them afresh, opens the unknown candidates from newest to oldest and compares their source ids.
 * Those of other casts are remembered for the length of one search, so they are not opened again.
 */
import { quietApiClient } from '@/api/apiClient.ts'
import { openArtifact } from '@/reports/frame/useReport.ts'
import { sleep } from '@/shared/clock.ts'
import { zeshiSourceArtifactId } from '@/shared/zeshi/parseZeshiNarrative.ts'
import { zeshiReportKind } from '../zeshiReportKind.ts'

/**
 * With 2000 ms between looks, the pauses add up to 44 × 2000 = 88 seconds, and the requests take
 * their time on top.
 */
const LOOKS = 45
const LOOK_EVERY_MS = 2000

interface Search {
  subjectId: string
  castArtifactId: string
  /**
   * Asked before each look and once more after a hit, so it must give the current answer.
   */
  isAwaited(): boolean
}

/** The person's report that was written from a cast; null when it doesn't come, or nobody waits for it any more. */
export async function findRewrittenReport({ subjectId, castArtifactId, isAwaited }: Search) {
  const fromOtherCasts = new Set<string>()

  async function look() {
    const { items } = await quietApiClient.listSubjectArtifacts(subjectId)
    const candidates = items
      .filter(
        ({ artifactId, skillName, status }) =>
          skillName === 'skill.zeshi' && status === 'active' && !fromOtherCasts.has(artifactId),
      )
      .sort((a, b) => (a.generatedAt < b.generatedAt ? 1 : -1))
    for (const { artifactId } of candidates) {
      const artifact = await quietApiClient.getSkillArtifact(artifactId)
      if (zeshiSourceArtifactId(artifact) === castArtifactId) {
        return { artifactId, state: openArtifact(zeshiReportKind, artifactId, artifact) }
      }
      // Reached only once the artifact has been read, so one that failed to open is tried again at
      // the next look.
      fromOtherCasts.add(artifactId)
    }
    return null
  }

  for (let count = 0; count < LOOKS; count += 1) {
    if (count > 0) await sleep(LOOK_EVERY_MS)
    if (!isAwaited()) return null
    // A look that fails is one look less.
    const found = await look().catch(() => null)
    if (found) return isAwaited() ? found : null
  }
  return null
}
