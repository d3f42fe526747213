/*
 * Draws a bar fixed to the bottom of the page, whose button makes a poster and saves it. A click
 * hands makePoster to the saving hook, and the button stays disabled while the hook reports that
 * it is saving. makePoster waits for the invite QR code first, because the code goes into the spec
 * with the name, the age and the persona.
 */
import type { PosterPersona } from '@/shared/charts/posterPersonas.ts'
import { trigramWithNature } from '@/shared/charts/trigramSymbols.ts'
import { Button } from '@/ui/Button.tsx'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { loadInviteQr } from '../poster/loadInviteQr.ts'
import { posterThumbUrl } from '../poster/posterPictures.ts'
import { posterSpec } from '../poster/posterSpec.ts'
import { usePosterSaving } from '../poster/usePosterSaving.ts'
import type { CemingReportData } from './CemingReportData.ts'

/**
 * Keyed by the failure that loadInviteQr reports, so a further kind of failure needs its text
 * here. Both texts say that the poster was made and lacks just the code.
 */
const QR_FLAWS = {
  code: '已生成 · 邀请码加载失败，重试可补二维码',
  encode: '已生成 · 二维码生成失败，重试可补',
}

/** Makes a poster of the name, to be shown to friends. Keeps the end of the report above itself. */
export function CemingShareBar({ report, persona }: { report: CemingReportData; persona: PosterPersona }) {
  const { isSaving, savePoster } = usePosterSaving({
    allowed: '已授权 · 请再点一次生成画卷',
    saved: '已保存分享图',
  })

  // A missing QR code doesn't stop the poster: the spec is built either way, and the flaw tells
  // the user what is lacking.
  async function makePoster() {
    const { name, age } = report
    const { qr, failure } = await loadInviteQr('ceming-share')
    const spec = posterSpec({
      persona,
      name,
      age,
      qr,
      filename: `塔维解名-${name}-${persona.handle}.png`,
      canvasId: 'ceming-share-canvas',
    })
    return { spec, flaw: failure && QR_FLAWS[failure] }
  }

  // A fixed bar takes no room in the flow, so the empty block before it holds that room. Its
  // height includes the safe area, as the bar's padding does; change both together.
  return (
    <>
      <div className="h-[calc(env(safe-area-inset-bottom,0px)+4.25rem)]" />
      <div
        className="fixed inset-x-0 bottom-0 z-10 select-none border-hair border-t bg-paper-card pb-[env(safe-area-inset-bottom,0px)]"
        {...testIdProps('ceming.share-bar')}
      >
        <div className="mx-auto flex h-68 max-w-[640px] items-center gap-10 px-16">
          <img
            className={noMenuImageClass('size-44 shrink-0 rounded-8 border border-hair object-cover')}
            src={posterThumbUrl(persona)}
            alt=""
          />
          <div className="min-w-0 flex-1">
            <p className="text-14">专属本命画卷已备好</p>
            <p className="mt-2 text-12 text-ink-faint">
              {`${persona.handle} · ${trigramWithNature(persona.trigram)}`}
            </p>
          </div>
          <Button
            variant="ritual"
            disabled={isSaving}
            className="shrink-0 rounded-btn border border-cinnabar px-14 text-14"
            onClick={() => void savePoster(makePoster)}
            {...testIdProps('ceming.share-bar.generate')}
          >
            {isSaving ? '生成中…' : '生成画卷'}
          </Button>
        </div>
      </div>
    </>
  )
}
