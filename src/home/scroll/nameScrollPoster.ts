import { useEffect, useState } from 'react'
import type { HomeNameScroll } from '@/api/home/parseHomeCast.ts'
import { type ShareImageSpec, shareImageSaver } from '@/platform/shareImageSaver.ts'
import { loadInviteQr } from '@/reports/poster/loadInviteQr.ts'
import { posterSpec } from '@/reports/poster/posterSpec.ts'
import type { PosterPersona } from '@/shared/charts/posterPersonas.ts'
import { useInviteCode } from '@/state/inviteStore.ts'

/** What the scroll is drawn from. */
export interface NameScroll extends HomeNameScroll {
  persona: PosterPersona
}

export async function makeNameScroll({ persona, name, age }: NameScroll): Promise<ShareImageSpec> {
  const { qr } = await loadInviteQr('ceming-scroll')
  const filename = `塔维名字画卷-${name}.png`
  return posterSpec({ persona, name, age, qr, filename, canvasId: 'ceming-scroll-poster-canvas' })
}

/** The drawn scroll; null until it is ready. It is drawn anew when the user's invite code arrives. */
export function useNameScrollPreview(scroll: NameScroll) {
  const inviteCode = useInviteCode()
  const [picture, setPicture] = useState<string | null>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the code is read where the scroll is made
  useEffect(() => {
    let isCurrent = true
    setPicture(null)
    async function draw() {
      const spec = await makeNameScroll(scroll)
      // A code that had to be fetched has begun the next drawing by now.
      const drawn = isCurrent ? await shareImageSaver.render(spec) : null
      if (isCurrent) setPicture(drawn)
    }
    void draw()
    return () => {
      isCurrent = false
    }
  }, [scroll, inviteCode])
  return picture
}
