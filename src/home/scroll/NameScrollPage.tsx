/*
 * Shows the user's name scroll and lets them save it as a picture. The cast from the home query
 * gives the record, the record gives a persona, and only with both is there a scroll to draw; each
 * missing piece leads to a screen of its own. Once the scroll is there, it feeds two separate
 * drawings: the preview on the page and the picture made when the button is tapped.
 */
import { useMemo } from 'react'
import { WithoutHomeCast } from '@/account/profile/WithoutHomeCast.tsx'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { posterTemplateUrl } from '@/reports/poster/posterPictures.ts'
import { usePosterSaving } from '@/reports/poster/usePosterSaving.ts'
import { posterPersona } from '@/shared/charts/posterPersonas.ts'
import { findTrigram } from '@/shared/charts/trigramSymbols.ts'
import { CEMING_SCROLL_PAGE_PATH, PROFILE_NAME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useHomeCast } from '@/state/hooks/homeHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { makeNameScroll, type NameScroll, useNameScrollPreview } from './nameScrollPoster.ts'
import '../float.css'

/** The user's own name as a tall picture, to be shown to friends. */
function NameScrollPage() {
  return (
    <PageShell
      header={<SecondaryPageHeader title="名字画卷" onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-[calc(env(safe-area-inset-bottom,0px)+24*var(--spacing))]"
    >
      <NameScrollContent />
    </PageShell>
  )
}

function NameScrollContent() {
  const { data: cast } = useHomeCast()
  const record = cast?.nameScroll
  // The memo keeps the scroll the same object between renders. The preview's effect depends on it,
  // so a fresh object each time would discard the picture and draw it again whenever this
  // component renders.
  const scroll = useMemo(() => {
    // Without a record this is undefined. With a record but no matching persona the result is
    // falsy as well, and the checks below tell the two cases apart by the record.
    const persona = record && posterPersona(findTrigram(record.benKey), record.gender)
    return persona && { ...record, persona }
  }, [record])

  // The order of the checks matters: a record that gets past this line has no persona, so the next
  // one can blame the template.
  if (scroll) return <ReadyScroll scroll={scroll} />
  if (record) return <ScrollNote state="not-ready" text="该本命卦的画卷模板暂未就绪" />
  if (!cast) {
    return (
      <WithoutHomeCast
        invitation="补全生辰与性别后可生成名字画卷"
        tids={{
          loading: 'ceming-scroll.loading',
          failed: 'ceming-scroll.failed',
          lacking: 'ceming-scroll.no-profile',
        }}
      />
    )
  }
  // What remains is a cast without a record, which is taken as a missing name.
  return (
    <>
      <ScrollNote state="no-name" text="补录姓名后即可生成你的名字画卷" />
      <div className="mt-24 flex justify-center" {...testIdProps('ceming-scroll.fill-name')}>
        <Button variant="secondary" onClick={() => routeNavigator.push(PROFILE_NAME_PAGE_PATH)}>
          去补录姓名
        </Button>
      </div>
    </>
  )
}

/**
 * The state becomes the end of the test id: no-name gives ceming-scroll.no-name.
 */
const ScrollNote = ({ state, text }: { state: string; text: string }) => (
  <p
    className="text-balance pt-96 text-center font-body text-14 text-ink-soft leading-[1.9]"
    {...testIdProps(`ceming-scroll.${state}`)}
  >
    {text}
  </p>
)

function ReadyScroll({ scroll }: { scroll: NameScroll }) {
  // Null until the drawing is done, and again during each new one. The bare template of the
  // persona stands in for it meanwhile, in a frame of fixed proportions, so the layout doesn't
  // jump when the picture arrives.
  const preview = useNameScrollPreview(scroll)
  const { isSaving, savePoster } = usePosterSaving({
    allowed: '已授权 · 请再点一次分享',
    saved: '已保存画卷',
  })

  // A tap makes the scroll anew instead of reusing the preview, so saving doesn't have to wait for
  // the preview to be ready.
  return (
    <div className="mx-auto flex max-w-400 flex-col items-center" {...testIdProps('ceming-scroll.ready')}>
      <h2 className="font-brush text-18 text-ink leading-[1.5]">您的专属名字画卷</h2>
      <img
        className={noMenuImageClass(
          'tv-float mt-20 [--tv-float-by:-6px] [--tv-float-time:3.6s] aspect-[1024/1536] h-[min(62dvh,450*var(--spacing))] rounded-10 bg-paper-2 object-contain shadow-sheet',
        )}
        src={preview ?? posterTemplateUrl(scroll.persona)}
        alt=""
        draggable={false}
        {...testIdProps('ceming-scroll.poster')}
      />
      <Button
        variant="primary"
        size="tall"
        className={isSaving ? 'mt-28 w-full max-w-300 opacity-60' : 'mt-28 w-full max-w-300'}
        onClick={() => void savePoster(async () => ({ spec: await makeNameScroll(scroll) }))}
        {...testIdProps('ceming-scroll.share')}
      >
        {isSaving ? '生成中…' : '分享画卷'}
      </Button>
      <p
        className="mt-16 text-balance text-center font-body text-12 text-ink-faint leading-[1.7]"
        {...testIdProps('ceming-scroll.hint')}
      >
        通过「解名」，也可为亲友生成专属名字画卷
      </p>
    </div>
  )
}

export default wrapPage(withLoginRequired(NameScrollPage, CEMING_SCROLL_PAGE_PATH))
