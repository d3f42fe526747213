import { quietApiClient } from '@/api/apiClient.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { hasBirth } from '@/shared/birth/BirthValue.ts'
import { PROFILE_EDIT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useHomeCast } from '@/state/hooks/homeHooks.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface WithoutHomeCastProps {
  /** What the user gets for their birth data. */
  invitation: string
  tids: { loading: string; failed: string; lacking: string }
}

/** Stands in for what is worked out from the user's birth, until it is there. */
export function WithoutHomeCast({ invitation, tids }: WithoutHomeCastProps) {
  const cast = useHomeCast()
  const profile = useProfileMe(true, quietApiClient)
  const isLoading = cast.isFetching || profile.isFetching
  // There is no cast after a failure either: only the profile tells whether the user can do something about it.
  const isLacking = profile.data && !(hasBirth(profile.data.self) && profile.data.gender)
  if (isLacking && !isLoading) {
    return (
      <div
        className="flex flex-col items-center gap-24 pt-96 text-center font-body text-14 text-ink-soft leading-[1.9]"
        {...testIdProps(tids.lacking)}
      >
        <p className="text-balance">{invitation}</p>
        <Button variant="secondary" onClick={() => routeNavigator.push(PROFILE_EDIT_PAGE_PATH)}>
          去补全
        </Button>
      </div>
    )
  }
  const refetch = () => Promise.all([cast.refetch(), profile.refetch()])
  return (
    <div {...testIdProps(isLoading ? tids.loading : tids.failed)}>
      <LoadState of={[{ data: undefined, isError: !isLoading, refetch }]} loadingText="加载中…" />
    </div>
  )
}
