import { Button } from './Button.tsx'

interface Loading {
  data: unknown
  isError: boolean
  refetch: () => unknown
}

interface LoadStateProps {
  of: readonly Loading[]
  loadingText?: string
  failureText?: string
}

/** Stands in for a page's content until all its data is there. An empty form would overwrite what is stored. */
export function LoadState({
  of: queries,
  loadingText = '资料加载中…',
  failureText = '资料没能加载出来',
}: LoadStateProps) {
  const missing = queries.filter(({ data }) => data === undefined)
  if (missing.length === 0) return null
  const failed = missing.filter(({ isError }) => isError)
  return (
    <div className="flex flex-col items-center gap-16 pt-96 font-body text-14 text-ink-soft">
      {failed.length === 0 ? (
        // A page that loads quickly shows no text at all, rather than a flash of it.
        <p className="animate-mask-in [animation-delay:300ms]">{loadingText}</p>
      ) : (
        <>
          <p className="whitespace-pre-line text-center leading-[1.9]">{failureText}</p>
          <Button
            variant="secondary"
            onClick={() => {
              for (const { refetch } of failed) refetch()
            }}
          >
            重试
          </Button>
        </>
      )}
    </div>
  )
}
