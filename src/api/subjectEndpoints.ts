/*
 * Builds the calls that read, save and delete subjects, and that list the reports kept for one.
 * The user's own subject has a fixed address and needs no id; a contact is created first and then
 * addressed by its subjectId.
 */
import { parseReportPage } from '@/shared/reports/parseReportPage.ts'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'
import type { ApiCalls } from './apiCalls.ts'
import { type PageOptions, pageQuery, path } from './requestParts.ts'

/** The people the user asks about: themself and their contacts. */
export function subjectEndpoints({ get, post, put, remove }: ApiCalls) {
  return {
    // Turns undefined into null, so that callers have a single value to test for.
    getSelfSubject: async () => (await get<Subject | null | undefined>('/v1/me/subjects/self')) ?? null,
    upsertSelfSubject: (subject: SubjectBody) => put<Subject>('/v1/me/subjects/self', subject),
    listContactSubjects: () => get<Subject[]>('/v1/me/subjects', { query: { kind: 'contact' } }),
    createContactSubject: (subject: SubjectBody) => post<Subject>('/v1/me/subjects', subject),
    updateSubject: (subjectId: string, subject: SubjectBody) =>
      put<Subject>(path`/v1/me/subjects/${subjectId}`, subject),
    // Resolves to nothing whatever the server answers; a failure still rejects.
    deleteSubject: async (subjectId: string) => {
      await remove(path`/v1/me/subjects/${subjectId}`)
    },
    listSubjectArtifacts: async (subjectId: string, options?: PageOptions) =>
      parseReportPage(await get(path`/v1/me/subjects/${subjectId}/artifacts`, { query: pageQuery(options) })),
  }
}
