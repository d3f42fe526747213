/*
 * Walks through a fixed list of steps and orders a face or palm report with the photos of the
 * session named at consent. The steps carry no payload, and the order of the list is the order in
 * which they are asked.
 */
import { recordsOf, textOf } from '@/shared/looseFields.ts'
import { type FaceSession, photosOf } from '../core/FaceSession.ts'
import { faceReportFor } from '../reports/faceReportFor.ts'
import { ask, type RitualContext, type RitualPlan } from './Ritual.ts'

const STEPS = ['home', 'pick_subject', 'consent', 'capture', 'quality']

/** The user may have found that the hands were taken the other way round. */
function withSides(session: FaceSession, bindings: unknown): FaceSession {
  // Sides are matched by photo id, and a photo without a binding keeps its own. The result is a
  // copy, so the session held by the account is not changed.
  const sides = new Map(recordsOf(bindings).map(({ assetId, side }) => [assetId, textOf(side)]))
  return {
    ...session,
    photos: session.photos.map(photo => ({ ...photo, side: sides.get(photo.id) ?? photo.side })),
  }
}

const branchOf = ({ ritual }: RitualContext) => (ritual.collected.home?.branch === 'palm' ? 'palm' : 'face')

export const faceRitual: RitualPlan = {
  next(context) {
    // Only palms need the extra step that settles which hand is which, and it comes last, after
    // the photos exist.
    const steps = branchOf(context) === 'palm' ? [...STEPS, 'role'] : STEPS
    const step = steps.find(one => !context.ritual.answered.has(one))
    return step ? ask(step, {}) : null
  },

  finish(context) {
    const { account, ritual } = context
    const { pick_subject: picked, consent, role } = ritual.collected
    const session = account.faceSessions.get(textOf(consent?.sessionId))
    return {
      reportType: 'guanxiang',
      // The report is built when the run calls make. Without a session the photos field is absent,
      // not empty.
      make: () => ({
        ...faceReportFor(account, branchOf(context), picked?.subjectId, ritual.conversationId),
        ...(session && { photos: photosOf(withSides(session, role?.roleBindings)) }),
      }),
    }
  },
}
