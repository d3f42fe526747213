/*
 * Lists the legal documents, each opening on a page of its own, and below them the consent switch
 * for signed-in users. The order follows LEGAL_DOC_KEYS.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { LEGAL_DOC_KEYS, LEGAL_DOC_TITLES, legalDocPath } from '@/shared/legalDocs.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { Icon } from '@/ui/Icon.tsx'
import { TrainingConsentRow } from './TrainingConsentRow.tsx'

export function LegalDocumentList() {
  // Any non-empty token counts as signed in. The consent row is not mounted without one, so its
  // hooks do not run for a visitor who has no account to ask about.
  const isSignedIn = useSessionStore(({ token }) => Boolean(token))

  return (
    <>
      <p className="font-serif text-13 text-ink-faint">点开任意一份，可查看完整条款。</p>
      <nav className="mt-6">
        {LEGAL_DOC_KEYS.map(key => (
          <button
            key={key}
            type="button"
            className="flex w-full items-center justify-between border-hair border-b px-2 py-17 text-left"
            onClick={() => routeNavigator.push(legalDocPath(key))}
          >
            {/* The bracket's own air hangs outside, so that the titles stand in line with the other texts. */}
            <span className="-ml-8 font-serif text-16 text-ink">《{LEGAL_DOC_TITLES[key]}》</span>
            <Icon name="chevron-right" size={16} color="ink-ghost" />
          </button>
        ))}
      </nav>
      {isSignedIn && <TrainingConsentRow />}
    </>
  )
}
