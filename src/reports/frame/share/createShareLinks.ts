import { isNonBlankString } from '@/shared/values.ts'

export interface ReportShareLink {
  token: string
  shareUrl: string
}

/** One link for the report on the page, however often it is asked for. */
export function createShareLinks(createLink: (artifactId: string) => Promise<ReportShareLink>) {
  let request: { artifactId: string; link: Promise<ReportShareLink | null> } | null = null
  let made: { artifactId: string; link: ReportShareLink } | null = null

  async function create(artifactId: string): Promise<ReportShareLink | null> {
    try {
      const link = await createLink(artifactId)
      if (!isNonBlankString(link.shareUrl)) throw new Error('The link has no address')
      made = { artifactId, link }
      return link
    } catch {
      // The next one who asks tries again.
      if (request?.artifactId === artifactId) request = null
      return null
    }
  }

  return {
    /** Null when none can be made. */
    get(artifactId: string): Promise<ReportShareLink | null> {
      if (!artifactId) return Promise.resolve(null)
      if (request?.artifactId !== artifactId) request = { artifactId, link: create(artifactId) }
      return request.link
    },
    /** The link that is there already. */
    held: (artifactId: string) => (made?.artifactId === artifactId ? made.link : null),
  }
}
