/*
 * Keeps what one photo capture has gathered so far: the branch, the screen, the slots with their
 * photos, the person, the session and the photos that came from a chat. Starting a branch fills
 * the slots, and patches then write into them one by one. A new person or session empties them
 * again; as a new person also clears the session id, setSession has to come after setSubject. A
 * subscription on the local photos releases each picture that no slot holds any longer, so the
 * methods only change state. The reset is registered with the logout.
 */
import { releasePicture } from '@/platform/imagePicker.ts'
import {
  type GuanxiangScreen,
  nextGuanxiangStep,
  previousGuanxiangStep,
} from '@/shared/guanxiang/captureScreens.ts'
import { type CaptureSlot, initialCaptureSlots } from '@/shared/guanxiang/captureSlots.ts'
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import type { Gender } from '@/shared/Subject.ts'
import { createStore } from './createStore.ts'
import { registerPersonalData } from './logout.ts'

interface AnalysisContext {
  sex?: Gender
  /** Only faces are read with it. */
  actualAge?: number
}

export interface GuanxiangCaptureState {
  branch: GuanxiangBranch | null
  screen: GuanxiangScreen
  items: CaptureSlot[]
  analysisContext: AnalysisContext
  subjectRef: string | null
  subjectRole: 'self' | 'contact'
  /** The user vouches that they may show this other person's photos. */
  subjectAuthAttestation: boolean
  subjectRefHint: string | null
  sessionId: string | null
  spaceId: string | null
  submittedRevisionId: string | null
  /** Photos of the chat turn that led here. */
  pendingSeedFileIds: string[]
  /** One of them, a palm, of which nobody has said yet which hand it is. */
  seededUnboundPhoto: string | null
  /** Where that palm can be seen. */
  seededPhotoUri?: string
}

export interface GuanxiangCaptureStore extends GuanxiangCaptureState {
  startBranch(branch: GuanxiangBranch): void
  goScreen(screen: GuanxiangScreen): void
  goNext(): void
  goBack(): void
  patchItem(slot: CaptureSlot['slot'], side: CaptureSlot['side'], patch: Partial<CaptureSlot>): void
  /** The photos were taken of the other hand. */
  swapHands(): void
  setAnalysisContext(patch: AnalysisContext): void
  setSession(sessionId: string, spaceId: string): void
  setSubmitted(submittedRevisionId: string): void
  setSubject(subjectRef: string, subjectRole: GuanxiangCaptureState['subjectRole']): void
  setSubjectAuthAttestation(subjectAuthAttestation: boolean): void
  setSubjectRefHint(subjectRefHint: string | null): void
  setPendingSeedFileIds(fileIds: readonly string[]): void
  setSeededUnboundPhoto(seededUnboundPhoto: string | null, seededPhotoUri?: string): void
  reset(): void
}

/** What belongs to one person's photos. */
const freshCapture = (branch: GuanxiangBranch | null) => ({
  items: branch ? initialCaptureSlots(branch) : [],
  analysisContext: {},
  sessionId: null,
  submittedRevisionId: null,
})

/**
 * The part of a slot that moves with its photo; slot and side stay where they are.
 */
const photoOf = ({ localUri, photoAssetId, status }: CaptureSlot) => ({ localUri, photoAssetId, status })
/**
 * Slots without a local file add nothing: uris 'a', null and 'b' give ['a', 'b'].
 */
const localPhotos = ({ items }: GuanxiangCaptureState) => items.flatMap(({ localUri }) => localUri ?? [])

/** The one photo of the chat has taken its slot: what shows a face shows no palm. */
const hasSeedServed = ({ items, pendingSeedFileIds, seededUnboundPhoto }: GuanxiangCaptureState) =>
  pendingSeedFileIds.length === 1 && !seededUnboundPhoto && items.some(({ status }) => status === 'accepted')

/**
 * Built anew on each call, so that two stores, or a store before and after its reset, never share
 * an array.
 */
const initialState = (): GuanxiangCaptureState => ({
  ...freshCapture(null),
  branch: null,
  screen: 'home',
  subjectRef: null,
  subjectRole: 'self',
  subjectAuthAttestation: false,
  subjectRefHint: null,
  spaceId: null,
  pendingSeedFileIds: [],
  seededUnboundPhoto: null,
})

export const createGuanxiangCaptureStore = () =>
  createStore<GuanxiangCaptureStore>(
    (set, get) => ({
      ...initialState(),
      startBranch(branch) {
        const { branch: branchBefore, pendingSeedFileIds, subjectRefHint } = get()
        // Asked before set, which empties the very slots it looks at. With one chat photo pending
        // and a slot accepted, a change of branch drops the pending id; starting the same branch
        // again keeps it.
        const isSeedDone = branch !== branchBefore && hasSeedServed(get())
        set({
          ...initialState(),
          ...freshCapture(branch),
          branch,
          screen: 'subject',
          pendingSeedFileIds: isSeedDone ? [] : pendingSeedFileIds,
          subjectRefHint,
        })
      },
      goScreen: screen => set({ screen }),
      goNext() {
        const { branch, screen } = get()
        // On the last screen there is no next step, so the screen stays. Without a branch there is
        // no sequence to follow, and the user lands on 'home'.
        set({ screen: branch ? (nextGuanxiangStep(branch, screen) ?? screen) : 'home' })
      },
      goBack() {
        const { branch, screen } = get()
        if (branch) set({ screen: previousGuanxiangStep(branch, screen) ?? screen })
      },
      patchItem: (slot, side, patch) =>
        set(({ items }) => {
          const item = items.find(candidate => candidate.slot === slot && candidate.side === side)
          // The slot is altered in place and nothing is returned, so this relies on createStore
          // taking such updaters. A pair of slot and side that doesn't exist is passed over.
          if (item) Object.assign(item, patch)
        }),
      swapHands: () =>
        set(({ items }) => {
          const [left, right] = ['left', 'right'].map(side => items.find(item => item.side === side))
          // A branch without both sides has nothing to swap.
          if (!left || !right) return
          // Taken out before left is overwritten, or both hands would end up with the right photo.
          // The set of local files stays the same, so the subscription below releases none.
          const photo = photoOf(left)
          Object.assign(left, photoOf(right))
          Object.assign(right, photo)
        }),
      setAnalysisContext: patch => set({ analysisContext: { ...get().analysisContext, ...patch } }),
      setSession(sessionId, spaceId) {
        const { analysisContext, branch, sessionId: previousId } = get()
        // The same session may be reported again without costing the user their photos. The space
        // isn't updated then either.
        if (sessionId === previousId) return
        // Photos belong to the session that they were taken for.
        set({ ...freshCapture(branch), analysisContext, seededUnboundPhoto: null, sessionId, spaceId })
      },
      setSubmitted: submittedRevisionId => set({ submittedRevisionId }),
      setSubject(subjectRef, subjectRole) {
        const { branch, subjectRef: previousRef } = get()
        if (subjectRef === previousRef) {
          // Same person, so photos and session stay. Only the role may change, and with 'self' the
          // attestation about somebody else's photos falls away.
          set({ subjectRole, ...(subjectRole === 'self' && { subjectAuthAttestation: false }) })
          return
        }
        set({
          ...freshCapture(branch),
          subjectRef,
          subjectRole,
          subjectAuthAttestation: subjectRole === 'contact',
          // Photos from the chat were meant for the person before, unless there was none.
          ...(previousRef !== null && { seededUnboundPhoto: null, pendingSeedFileIds: [] }),
        })
      },
      setSubjectAuthAttestation: subjectAuthAttestation => set({ subjectAuthAttestation }),
      setSubjectRefHint: subjectRefHint => set({ subjectRefHint }),
      // Empty ids are dropped because hasSeedServed counts: ['f1', ''] has to pass for one photo,
      // not two.
      setPendingSeedFileIds: fileIds => set({ pendingSeedFileIds: fileIds.filter(Boolean) }),
      setSeededUnboundPhoto: (seededUnboundPhoto, seededPhotoUri) =>
        set({ seededUnboundPhoto, seededPhotoUri }),
      reset: () => set(initialState()),
    }),
    { name: 'guanxiang-capture' },
  )

export const useGuanxiangCaptureStore = createGuanxiangCaptureStore()
// Compares by content, as localPhotos builds a new array each time. A retaken photo releases the
// one it replaces; a photo that only moved to another slot is still included and stays.
useGuanxiangCaptureStore.subscribe(localPhotos, (photos, before) => {
  for (const photo of before) if (!photos.includes(photo)) releasePicture(photo)
})
// Emptying the slots also sets off the subscription above, which releases the local pictures.
registerPersonalData(() => useGuanxiangCaptureStore.getState().reset())
