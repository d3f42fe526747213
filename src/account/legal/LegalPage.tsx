/*
 * Serves two views under one page: a single legal document when the query names one, and otherwise
 * the list of them.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { LEGAL_DOC_TITLES, normalizeLegalDocKey } from '@/shared/legalDocs.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LegalDocument } from './LegalDocument.tsx'
import { LegalDocumentList } from './LegalDocumentList.tsx'

function LegalPage() {
  const { doc } = usePageQuery()
  // Title and body both depend on this key, so they switch together. A missing or empty doc gives
  // null and thus the list.
  const key = doc ? normalizeLegalDocKey(doc) : null

  return (
    <PageShell
      header={<SecondaryPageHeader title={key ? LEGAL_DOC_TITLES[key] : '隐私与协议'} onBack={backOrHome} />}
      bodyClassName="px-20 pt-14 pb-32"
    >
      {key ? <LegalDocument doc={key} /> : <LegalDocumentList />}
    </PageShell>
  )
}

export default wrapPage(LegalPage)
